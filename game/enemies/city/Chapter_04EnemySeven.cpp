#include "game/enemies/city/Chapter_04EnemySeven.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Random.h"
#include "engine/sound/Sound.h"
#include "game/combat/Arena.h"
#include "game/combat/EnemyParameters.h"
#include "game/enemies/core/DangerSign.h"
#include "game/enemies/core/Shooting.h"
#include "game/enemies/core/WarnBot.h"
#include "game/multiplayer/RemoteCalls.h"

DESCRIBE(Ch_04EnemySevenBullet, EnemyShot, Gravity, Sign, Puddle)
DESCRIBE(Chapter_04EnemySeven, DiagonalFlyer, TimerMin, TimerMax, TimeIfCantDropBombOnPos, OffsetX,
         OffsetZ, SpawnPos, Ch_04EnemySevenBullet, PoopAnimationAttack)
MASTER_CALLS(Chapter_04EnemySeven, InstantiatePoop)

void Ch_04EnemySevenBullet::CheckContent(ContentReport& report) const {
    report.Check(Gravity > 0, "Gravity must be above 0");
    EnemyShot::CheckContent(report);
}

void Ch_04EnemySevenBullet::OnFirstFrame() {
    Vector3 position = object->Position();
    DangerSign::Lay(Sign, position.Flat(), std::sqrt(2 * std::max(position.y, 0.0f) / Gravity),
                    *object);
}

void Ch_04EnemySevenBullet::Fly() {
    speed += Gravity * FrameTime();
    Vector3 position = object->Position() - Vector3{0, speed * FrameTime(), 0};
    object->SetPosition(position);
    if (position.y <= 0) Land();
}

void Ch_04EnemySevenBullet::Land() {
    Sound::PlayOn("CH_04Pigeon_BulletTouchFloor", object);
    ExplosionEffectForBullet();
    if (SceneObject* puddle = Create(Puddle, object->Position().Flat()))
        WarnBot(*puddle, "P-52Bullet");
    object->Destroy();
}

void Chapter_04EnemySeven::OnFirstFrame() {
    DiagonalFlyer::OnFirstFrame();
    _timer = Chance().Range(TimerMin, TimerMax);
}

void Chapter_04EnemySeven::Move() {
    DiagonalFlyer::Move();
    _timer -= FrameTime();
    if (_timer > 0) return;
    bool mayDrop = MayDrop();
    if (mayDrop) StartAttack();
    _timer = mayDrop ? Chance().Range(TimerMin, TimerMax) : TimeIfCantDropBombOnPos;
}

// Checks the position that it will have reached when it drops the poison.
bool Chapter_04EnemySeven::MayDrop() const {
    constexpr float windUpTime = 0.4f;
    Vector3 position =
        object->Position() + object->Forward() * (Stats()->MovementSpeed * windUpTime);
    return Arena(OffsetX, OffsetX, OffsetZ, OffsetZ).Has(position) &&
           CheckAvailableForBombDestination(position, OverObstacleMove::No);
}

void Chapter_04EnemySeven::PoopAnimationAttack() {
    if (!IsOwner()) return;
    StopAttack();
    Share("InstantiatePoop", {SpawnPos->Position()});
}

void Chapter_04EnemySeven::InstantiatePoop(Vector3 spawnPos) {
    Shoot(*this, Ch_04EnemySevenBullet, spawnPos, {}, {.sound = "CH_04Pigeon_Attack"});
}

class Ch_04EnemySevenChooseDirectionAction : public EnemyTask<Chapter_04EnemySeven> {
    void OnStart() override { enemy->SetDirection(Chance().Range(1, 3)); }
    TaskStatus OnTick() override { return TaskStatus::Success; }
};

class Ch_04EnemySevenMoveAction : public DiagonalTask {};

DESCRIBE(Ch_04EnemySevenChooseDirectionAction, TreeTask)
DESCRIBE(Ch_04EnemySevenMoveAction, DiagonalTask)
