#include "game/enemies/core/PatientShot.h"

#include <cmath>

#include "engine/Clock.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/OwningPlayer.h"
#include "game/combat/PlayerBehavior.h"

DESCRIBE(PatientShot, StraightShot)
DESCRIBE(Oscilator, PatientShot, RotatingObject, Speed, Width, Depth, MoveSpeed)

void PatientShot::OnTriggerEnter(Collider* other) {
    PlayerBehavior* player = OwningPlayer(*other);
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
    bool isBot = OwningPlayer(*other) != OwningHuman(*other);
    if (!isBot) PatientShot::OnTriggerEnter(other);
}

void Oscilator::Hit(PlayerBehavior& player) {
    player.OnTakeDamage(std::make_shared<RangedDamage>(Damage, Owner), Owner, false);
}
