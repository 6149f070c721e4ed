#include "game/bosses/jungle/BombermanBoss.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/sound/Sound.h"
#include "game/bosses/core/DestroyedBosses.h"
#include "game/bosses/jungle/DroppedMine.h"
#include "game/combat/Arena.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/Steering.h"
#include "game/enemies/core/Remains.h"
#include "game/enemies/core/Shooting.h"
#include "game/level/traps/Trap.h"
#include "game/multiplayer/PlayerViews.h"
#include "game/multiplayer/RemoteCalls.h"

DESCRIBE(BombermanBoss, NonMatrixMovingEnemies, DestroyedVersion, BombermanBossBullet, BlastMine,
         ShrapnelMine, BodyToLean, Cannon, BulletSpawnPosition, MineSpawnPos, NumberOfBullets,
         NumberOfShrapnelMines, MaxNumberOfMines, TimeToCharge, TimeToOpen, TimeToShootBullets,
         TimeForNextShrapnelMine, DistBetweenBlastMines, DistBetWeenLinesForBlastMines,
         DistFromBlastMinePoint, AngleOfParabolBullet, RotationSpeed, RevEngines)
MASTER_CALLS(BombermanBoss, SyncBoomerBossAttack, SyncRotateCanon)

static constexpr int MaxMinesPerRow = 7, SpotsToCheck = 4;  // at the start of each row

void BombermanBoss::CheckContent(ContentReport& report) const {
    report.Check(DistBetWeenLinesForBlastMines > 0 && DistBetweenBlastMines > 0,
                 "DistBetWeenLinesForBlastMines and DistBetweenBlastMines must be above 0");
}

void BombermanBoss::OnFirstFrame() {
    NonMatrixMovingEnemies::OnFirstFrame();
    _previousPosition = object->Position();
}

void BombermanBoss::OnFrame() {
    NonMatrixMovingEnemies::OnFrame();
    if (!IsAlive() || IsHeld()) return;
    AimCannon();
    Lean();
}

// ---- Flight ----

bool BombermanBoss::HasArrived() const {
    return IsAt(*object, _destination);
}

void BombermanBoss::FaceDestination() {
    Vector3 direction = FlatDirection(object->Position(), _destination);
    TurnTowards(*object, direction, RotationSpeed * FrameTime());
}

void BombermanBoss::Move() {
    FaceDestination();
    StepTowards(*object, _destination, StepLength());
}

// Banks into the turn. Both clients derive it from the visible movement.
void BombermanBoss::Lean() {
    Vector3 direction = object->Position() - std::exchange(_previousPosition, object->Position());
    float side = Dot(object->Right(), direction.Normalized());
    float roll = side >= 0.05f ? -10.0f : side <= -0.05f ? 10.0f : 0.0f;
    _bodyRotationZ = Lerp(_bodyRotationZ, roll, Clamp01(5 * FrameTime()));
    BodyToLean->SetLocalRotation(Quaternion::Euler(0, 0, _bodyRotationZ));
}

void BombermanBoss::SetTarget(SceneObject* target) {
    _target = target;
    SendToOthers("SyncRotateCanon", {GetViewId(target), RotationSpeed});
}

void BombermanBoss::SyncRotateCanon(int targetsView, float rotationSpeed) {
    if (SceneObject* player = FindPlayerByViewId(targetsView)) _target = player;
    RotationSpeed = rotationSpeed;
}

void BombermanBoss::AimCannon() {
    Vector3 aim =
        _target ? FlatDirection(object->Position(), _target->Position()) : object->Forward();
    TurnTowards(*Cannon, aim, RotationSpeed * FrameTime());
}

// ---- Attacks ----

void BombermanBoss::SetAttackType(BoomerBossAttackTypes attackType) {
    _attackType = attackType;
    bool isVolley = attackType == BoomerBossAttackTypes::ThreeBulletsAttack;
    _timeLeft = isVolley ? TimeToCharge : TimeToOpen;
    _count = 0;
    animator->SetBool("Charge", isVolley);
    animator->SetBool("Door", attackType == BoomerBossAttackTypes::DropMineShrapnel);
}

void BombermanBoss::Finish() {
    AttackFinished = true;
    animator->SetBool("Charge", false);
    animator->SetBool("Door", false);
    animator->SetBool("Row", false);
    StopAttack();
}

void BombermanBoss::Attack() {
    switch (_attackType) {
        case BoomerBossAttackTypes::ThreeBulletsAttack:
            return FireVolley();
        case BoomerBossAttackTypes::DropMineBlast:
            return LayLine();
        case BoomerBossAttackTypes::DropMineShrapnel:
            return Scatter();
    }
}

void BombermanBoss::FireVolley() {
    if (!_target) return Finish();  // the target has left the game
    Vector3 aim = FlatDirection(object->Position(), _target->Position());
    if (Angle(object->Forward(), aim) > 30) TurnTowards(*object, aim, RotationSpeed * FrameTime());
    if ((_timeLeft -= FrameTime()) > 0) return;
    if (_count++ == NumberOfBullets) return Finish();
    _timeLeft = TimeToShootBullets;
    Share(_target->Position());
}

// Turns, shows his path and flies along it. Skips spots where an earlier mine still lies.
void BombermanBoss::LayLine() {
    bool isAimed = Faces(*object, FlatDirection(object->Position(), _destination));
    if (_timeLeft > 0 && !isAimed) return FaceDestination();
    animator->SetBool("Row", true);
    if ((_timeLeft -= FrameTime()) > 0) return;
    Move();
    if (HasArrived()) return Finish();
    Vector3 position = object->Position().Flat();
    if (_count > 0 && Distance(position, _lastMine) < DistBetweenBlastMines) return;
    _lastMine = position;
    if (_count++ < MaxMinesPerRow && IsFree(position)) Share(position);
}

void BombermanBoss::Scatter() {
    if (_count == NumberOfShrapnelMines || HasAllMines()) return Finish();
    Move();
    if ((_timeLeft -= FrameTime()) > 0) return;
    _timeLeft = TimeForNextShrapnelMine;
    ++_count;
    Share(Spot(Arena(1.5f)).AwayFrom(MinePositions(), 2).OnFreeGround().Choose());
}

// Rows start at alternating side walls. A row whose first spots are all taken is skipped.
std::optional<Vector3> BombermanBoss::ChooseLine(float playerZ) const {
    Area arena = Arena(), reach = Arena(1);
    int lines = int((arena.to.z - arena.from.z) / DistBetWeenLinesForBlastMines) - 1;
    float nearest = DistFromBlastMinePoint;
    std::optional<Vector3> chosen;
    for (int line = 0; line < lines; ++line) {
        bool isLeft = line % 2 == 0;
        Vector3 start{isLeft ? reach.from.x : reach.to.x, 0,
                      arena.from.z + float(line + 1) * DistBetWeenLinesForBlastMines};
        Vector3 step{isLeft ? DistBetweenBlastMines : -DistBetweenBlastMines, 0, 0};
        bool hasRoom = false;
        for (int i = 0; i < SpotsToCheck; ++i) hasRoom |= IsFree(start + step * float(i));
        float distance = std::abs(start.z - playerZ);
        if (distance >= nearest || !hasRoom) continue;
        nearest = distance;
        chosen = start;
    }
    return chosen;
}

bool BombermanBoss::IsFree(Vector3 position) const {
    return std::ranges::none_of(MinePositions(),
                                [&](Vector3 mine) { return Distance(mine, position) < 0.7f; });
}

std::vector<Vector3> BombermanBoss::MinePositions() const {
    std::vector<Vector3> positions;
    for (auto& [kind, dropped] : mines)
        for (const Ref<DroppedMine>& mine : dropped)
            if (mine) positions.push_back(mine->GetDestination());
    return positions;
}

bool BombermanBoss::HasAllMines() const {
    auto thrown = mines.find(BoomerBossAttackTypes::DropMineShrapnel);
    if (thrown == mines.end()) return false;
    auto exists = [](auto& mine) { return bool(mine); };
    return std::ranges::count_if(thrown->second, exists) >= MaxNumberOfMines;
}

void BombermanBoss::Share(Vector3 position) {
    NonMatrixMovingEnemies::Share("SyncBoomerBossAttack", {int(_attackType), position});
}

void BombermanBoss::SyncBoomerBossAttack(int attack, Vector3 position) {
    switch (BoomerBossAttackTypes(attack)) {
        case BoomerBossAttackTypes::ThreeBulletsAttack:
            return Fire(position);
        case BoomerBossAttackTypes::DropMineBlast:
        case BoomerBossAttackTypes::DropMineShrapnel:
            return Drop(BoomerBossAttackTypes(attack), position);
    }
    LogError("BombermanBoss has no attack ", attack);
}

void BombermanBoss::Fire(Vector3 position) {
    animator->SetTrigger("Cannon");
    Lob(*this, BombermanBossBullet, BulletSpawnPosition->Position(), position, AngleOfParabolBullet,
        {.flash = "MortarShoot",
         .sound = "Colonel_Boomer_Shoot",
         .threat = "ColonelBommer_Bullet",
         .impact = position});
}

void BombermanBoss::RevEngines() {
    Sound::Play("Colonel_Boomer_Engines");
}

void BombermanBoss::Drop(BoomerBossAttackTypes kind, Vector3 position) {
    Sound::Play("Colonel_Boomer_SpawningMines");
    bool isBlast = kind == BoomerBossAttackTypes::DropMineBlast;
    DroppedMine* dropped = Create(isBlast ? BlastMine : ShrapnelMine, MineSpawnPos->Position());
    if (!dropped) return;
    dropped->SetDestination(position);
    dropped->object->Get<Trap>()->Damage = Stats()->BaseDamage;
    std::erase_if(mines[kind], [](auto& old) { return !old; });
    mines[kind].push_back(dropped);
}

void BombermanBoss::DoOnDeath() {
    LeaveWreck(*this, DestroyedVersion);
    NonMatrixMovingEnemies::DoOnDeath();
}
