#include "game/enemies/core/PatientShot.h"

#include <cmath>

#include "engine/Clock.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/PlayerBehavior.h"
#include "game/combat/PlayerBehind.h"

DESCRIBE(PatientShot, StraightShot)
DESCRIBE(Oscilator, PatientShot, RotatingObject, Speed, Width, Depth, MoveSpeed)

void PatientShot::OnTriggerEnter(Collider* other) {
    PlayerBehavior* player = PlayerBehind(*other);
    if (player)
        Hit(*player);
    else if (!IsWallOrDoor(*other))
        return;
    End();
}

void Oscilator::OnFirstFrame() {
    Circle();
}

void Oscilator::Circle() {
    RotatingObject->SetLocalPosition(
        {std::cos(_timeCounter) * Width, 0, std::sin(_timeCounter) * Depth});
}

void Oscilator::Fly() {
    _timeCounter += FrameTime() * Speed;
    Circle();
    object->SetPosition(object->Position() + object->Forward() * (MoveSpeed * FrameTime()));
}

void Oscilator::OnTriggerEnter(Collider* other) {
    bool isBot = PlayerBehind(*other) != HumanBehind(*other);
    if (!isBot) PatientShot::OnTriggerEnter(other);
}

void Oscilator::Hit(PlayerBehavior& player) {
    player.OnTakeDamage(std::make_shared<RangedDamage>(Damage, Owner), Owner, false);
}
