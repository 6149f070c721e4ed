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
#include "game/stage/StagePause.h"

DESCRIBE(BombermanBoss, NonMatrixMovingEnemies, DestroyedVersion, BombermanBossBullet, BlastMine,
         ShrapnelMine, BodyToLean, Cannon, BulletSpawnPosition, MineSpawnPos, NumberOfBullets,
         NumberOfShrapnelMines, MaxNumberOfMines, TimeToCharge, TimeToOpen, TimeToShootBullets,
         TimeForNextShrapnelMine, DistBetweenBlastMines, DistBetWeenLinesForBlastMines,
         DistFromBlastMinePoint, AngleOfParabolBullet, RotationSpeed, RevEngines)
MASTER_CALLS(BombermanBoss, SyncBoomerBossAttack, SyncRotateCanon)

static constexpr int MaxMinesPerRow = 7, SpotsToCheck = 4;  // in mines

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
    if (!IsAlive() || IsStagePaused()) return;
    AimCannon();
    Lean();
}

// ---- Flight ----

bool BombermanBoss::IsThere() const {
    return IsAt(*object, _destination);
}

void BombermanBoss::FaceDestination() {
    Vector3 way = FlatDirection(object->Position(), _destination);
    TurnTowards(*object, way, RotationSpeed * FrameTime());
}

void BombermanBoss::Move() {
    FaceDestination();
    StepTowards(*object, _destination, StepLength());
}

// Banks into the turn. Both clients derive it from the visible movement.
void BombermanBoss::Lean() {
    Vector3 way = object->Position() - std::exchange(_previousPosition, object->Position());
    float side = Dot(object->Right(), way.Normalized());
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
    _left = isVolley ? TimeToCharge : TimeToOpen;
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
    if ((_left -= FrameTime()) > 0) return;
    if (_count++ == NumberOfBullets) return Finish();
    _left = TimeToShootBullets;
    Share(_target->Position());
}

// Turns, shows his path and flies along it. Skips spots where an earlier mine still lies.
void BombermanBoss::LayLine() {
    bool isAimed = Faces(*object, FlatDirection(object->Position(), _destination));
    if (_left > 0 && !isAimed) return FaceDestination();
    animator->SetBool("Row", true);
    if ((_left -= FrameTime()) > 0) return;
    Move();
    if (IsThere()) return Finish();
    Vector3 place = object->Position().Flat();
    if (_count > 0 && Distance(place, _lastMine) < DistBetweenBlastMines) return;
    _lastMine = place;
    if (_count++ < MaxMinesPerRow && IsFree(place)) Share(place);
}

void BombermanBoss::Scatter() {
    if (_count == NumberOfShrapnelMines || HasAllMines()) return Finish();
    Move();
    if ((_left -= FrameTime()) > 0) return;
    _left = TimeForNextShrapnelMine;
    ++_count;
    Share(Spot(Arena(1.5f)).AwayFrom(MinePlaces(), 2).OnFreeGround().Choose());
}

// Rows start at alternating side walls. A row whose first spots are all taken is skipped.
std::optional<Vector3> BombermanBoss::ChooseLine(float depth) const {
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
        float distance = std::abs(start.z - depth);
        if (distance >= nearest || !hasRoom) continue;
        nearest = distance;
        chosen = start;
    }
    return chosen;
}

bool BombermanBoss::IsFree(Vector3 place) const {
    return std::ranges::none_of(MinePlaces(),
                                [&](Vector3 mine) { return Distance(mine, place) < 0.7f; });
}

std::vector<Vector3> BombermanBoss::MinePlaces() const {
    std::vector<Vector3> places;
    for (auto& [kind, dropped] : mines)
        for (const Ref<DroppedMine>& mine : dropped)
            if (mine) places.push_back(mine->GetDestination());
    return places;
}

bool BombermanBoss::HasAllMines() const {
    auto thrown = mines.find(BoomerBossAttackTypes::DropMineShrapnel);
    if (thrown == mines.end()) return false;
    auto lies = [](auto& mine) { return bool(mine); };
    return std::ranges::count_if(thrown->second, lies) >= MaxNumberOfMines;
}

void BombermanBoss::Share(Vector3 place) {
    NonMatrixMovingEnemies::Share("SyncBoomerBossAttack", {int(_attackType), place});
}

void BombermanBoss::SyncBoomerBossAttack(int attack, Vector3 place) {
    switch (BoomerBossAttackTypes(attack)) {
        case BoomerBossAttackTypes::ThreeBulletsAttack:
            return Fire(place);
        case BoomerBossAttackTypes::DropMineBlast:
        case BoomerBossAttackTypes::DropMineShrapnel:
            return Drop(BoomerBossAttackTypes(attack), place);
    }
    LogError("BombermanBoss has no attack ", attack);
}

void BombermanBoss::Fire(Vector3 place) {
    animator->SetTrigger("Cannon");
    Lob(*this, BombermanBossBullet, BulletSpawnPosition->Position(), place, AngleOfParabolBullet,
        {.flash = "MortarShoot",
         .sound = "Colonel_Boomer_Shoot",
         .threat = "ColonelBommer_Bullet",
         .impact = place});
}

void BombermanBoss::RevEngines() {
    Sound::Play("Colonel_Boomer_Engines");
}

void BombermanBoss::Drop(BoomerBossAttackTypes kind, Vector3 place) {
    Sound::Play("Colonel_Boomer_SpawningMines");
    bool isBlast = kind == BoomerBossAttackTypes::DropMineBlast;
    DroppedMine* dropped = Create(isBlast ? BlastMine : ShrapnelMine, MineSpawnPos->Position());
    if (!dropped) return;
    dropped->SetDestination(place);
    dropped->object->Get<Trap>()->Damage = Stats()->BaseDamage;
    std::erase_if(mines[kind], [](auto& old) { return !old; });
    mines[kind].push_back(dropped);
}

void BombermanBoss::DoOnDeath() {
    LeaveWreck(*this, DestroyedVersion);
    NonMatrixMovingEnemies::DoOnDeath();
}
