#include "game/enemies/jungle/Skull.h"

#include "engine/Clock.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/picture/ParticleEffect.h"
#include "engine/sound/Sound.h"
#include "game/combat/Player.h"
#include "game/enemies/core/Arena.h"
#include "game/enemies/core/Newborn.h"
#include "game/enemies/core/Steering.h"
#include "game/enemies/core/Walls.h"
#include "game/enemies/core/WarnBot.h"
#include "game/multiplayer/FakeCoopPlayer.h"
#include "game/services/OneTimeSound.h"
#include "game/stage/StagePause.h"

DESCRIBE(Skull, MatrixMovingEnemies, FasterTime, SlowerTime, Wheels, WheelsRotateSpeed, TimeToBump,
         TimeIfStuckSomewhere, _particle, Clap)
DESCRIBE(SkullSplitter, Skull, SkullToInstantiate)

void Skull::OnFirstFrame() {
    MatrixMovingEnemies::OnFirstFrame();
    _resetTimeToBump = TimeToBump;
    engine = OneTimeSound::PlaySingleSound_Looped("Dozer_Move");
    StartRoutine(PlaySmokeParticle());
    if (!Player::Instance) return;
    _target = Player::Instance->object;
    Plan();
    if (Vector3 way = FlatDirection(object->Position(), Destination); way != Vector3{})
        object->SetRotation(Quaternion::Look(way));
}

Routine Skull::PlaySmokeParticle() {
    for (;;) {
        co_await Seconds(Chance().Range(2.0f, 4.0f));
        _particle->Play();
    }
}

void Skull::OnFrame() {
    MatrixMovingEnemies::OnFrame();
    if (!IsAlive()) return;
    Feel();
    animator->SetEnabled(!IsStagePaused());
    if (!IsStagePaused())
        Wheels->SetLocalRotation(Wheels->LocalRotation() *
                                 Quaternion::Euler(-WheelsRotateSpeed * FrameTime(), 0, 0));
    TimeToBump -= FrameTime();
    if (TimeToBump > 0) return;
    TimeToBump = _resetTimeToBump;
    animator->SetTrigger("Bump");
}

void Skull::Clap() {
    Sound::PlayOn("Dozer_Clap", object);
}

void Skull::SetTarget(SceneObject* target) {
    _target = target;
    FakeCoopPlayer* bot = FakeCoopPlayer::Instance.Get();
    if (bot && target == bot->object) WarnBot(*object, "Dozer_Collision", target);
}

// Straight on, from where it is, as far as it gets on the row or column that leads to the target.
void Skull::Plan() {
    Vector2 step = CalculateDirectionNormal(*_target, OverObstacleMove::No);
    _destination = CalculateDestination(step, OverObstacleMove::No);
    Vector3 place = object->Position();
    Destination =
        step.x != 0 ? Vector3{place.x, 0, _destination.z} : Vector3{_destination.x, 0, place.z};
    _timer = SlowerTime;
    if (!std::exchange(_readyToTest, !_readyToTest)) return;
    if (std::exchange(_prevDestination, Destination) == Destination) _timer = FasterTime;
}

void Skull::Move() {
    if (!_target) return;
    _timer -= FrameTime();
    if (_timer <= 0 || IsAt(*object, _destination, 0.4f)) Plan();
    TurnTowards(*object, FlatDirection(object->Position(), Destination),
                _rotationSpeed * FrameTime());
    if (!_stuckInCubes) return StepTowards(*object, Destination, StepLength());
    Vector3 aside = Arena(0.5f).Clamp(_newPos);
    StepTowards(*object, aside, StepLength());
    timeAside += FrameTime();
    if (IsAt(*object, aside) || timeAside >= TimeIfStuckSomewhere) _stuckInCubes = false;
}

// With two feelers at its front. Whoever touches something for too long steps aside, away from it.
void Skull::Feel() {
    constexpr float tooLong = 0.5f;
    float yaw = object->Rotation().EulerAngles().y, straight = 90 * std::nearbyint(yaw / 90);
    if (std::abs(yaw - straight) < 5) heading = straight;
    auto touches = [this](float side) {
        Vector3 from = object->Position() + object->Right() * side + Vector3{0, 0.035f, 0};
        return Physics::Raycast(from, object->Forward(), 0.7f,
                                Obstacles | LayerMask(Parameters::EnemyLayer));
    };
    bool isRight = touches(0.3f).has_value();
    bool isTouching = isRight || touches(-0.3f);
    _stuckTimer = isTouching ? _stuckTimer + FrameTime() : 0;
    if (_stuckTimer < tooLong) return;
    if (!std::exchange(_stuckInCubes, true)) timeAside = 0;
    _newPos = object->Position() +
              Quaternion::Euler(0, heading, 0) * Vector3{isRight ? -0.5f : 0.5f, 0, 0};
}

void SkullSplitter::DoOnDeath() {
    for (float side : {0.2f, -0.2f})
        if (IsOwner())
            if (EnemyBehavior* half =
                    CreateEnemy(SkullToInstantiate, object->Position() + Vector3{side, 0, 0},
                                Quaternion::Euler(0, float(Chance().Range(0, 360)), 0)))
                JoinFight(*half, "JoinRemote");
    Skull::DoOnDeath();
}
