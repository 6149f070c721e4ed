#include "game/bosses/snow/BearBoss.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/sound/Sound.h"
#include "game/bosses/core/DeathPortal.h"
#include "game/bosses/snow/BearBossShots.h"
#include "game/combat/Arena.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/Steering.h"
#include "game/combat/Walls.h"
#include "game/enemies/core/Shooting.h"
#include "game/multiplayer/RemoteCalls.h"

DESCRIBE(BearBoss, NonMatrixMovingEnemies, BearBossTnt, BearPickaxe, BearTrap, VizuPortal,
         TntSpawnPos, PickaxeSpawnPos, Pickaxe, MaxTntNum, TntDist, MinTimer, MaxTimer,
         FrozeDuration, FrozeTicks, DelayForTraps, SpeedToTrapPos, RotationSpeed, RayDistance,
         WayPast)
DESCRIBE_MORE(BearBoss, TntAttackStartAnim, PickaxeAttackAnimStart, TrapAttackStartAnim,
              AttackStopAnim, FollowStartAnim, MoveSoundEvent)
MASTER_CALLS(BearBoss, SyncVoreBossTNTAttack, SyncVoreSoudns, SyncVoreTrap)

void BearBoss::CheckContent(ContentReport& report) const {
    report.Check(MinTimer > 0 && MaxTimer >= MinTimer,
                 "MinTimer must be above 0 and at most MaxTimer");
    report.Check(FrozeTicks >= 1 && FrozeDuration > 0,
                 "FrozeTicks must be at least 1, FrozeDuration above 0");
}

void BearBoss::OnFrame() {
    NonMatrixMovingEnemies::OnFrame();
    object->SetPosition(Arena(0.5f).Clamp(object->Position()));
    Pickaxe->SetActive(HasPickaxe());
}

// ---- Walking ----

void BearBoss::GoTo(Vector3 place, float timesFaster) {
    _newPosition = place;
    speedFactor = timesFaster;
    StartMove();
}

bool BearBoss::HasArrived() const {
    return IsAt(*object, _newPosition);
}

void BearBoss::Move() {
    TurnTowards(*object, FlatDirection(object->Position(), _newPosition),
                RotationSpeed * FrameTime());
    StepTowards(*object, _newPosition, StepLength() * speedFactor);
}

void BearBoss::MoveSoundEvent() {
    Sound::Play("BearBoss_Move");
}

void BearBoss::Attack() {
    if (AttackType == BearBossAttackTypes::FollowAttack) return Spin();
    StopAttack();
    Share("SyncVoreSoudns", {int(AttackType)});
}

void BearBoss::SyncVoreSoudns(int attack) {
    struct Gesture {
        const char *trigger, *sound;
    };
    static constexpr Gesture gestures[]{{"Tnt", "BearBoss_TNT_Attack"},
                                        {"Pickaxe", "BearBoss_Pickaxe_Attack"},
                                        {"Trap", "BearBoss_Trap_Attack"}};
    if (attack < 0 || size_t(attack) >= std::size(gestures))
        return LogError("Vore has no attack ", attack);
    animator->SetTrigger(gestures[attack].trigger);
    Sound::Play(gestures[attack].sound);
}

// ---- Dynamite and the pickaxe ----

// The first stick is thrown at the closest player, so that standing still is never safe.
void BearBoss::TntAttackStartAnim() {
    if (!IsOwner()) return;
    Area area = Arena(1, 1, 1, 2.5f);
    Spot spot = Spot(area).OnFreeGround().AwayFrom(object->Position(), TntDist);
    SceneObject* target = FindClosestPlayer();
    for (int i = 0; i < MaxTntNum; ++i) {
        Vector3 place = i == 0 && target ? area.Clamp(target->Position().Flat()) : spot.Choose();
        spot.AwayFrom(place, TntDist);
        Share("SyncVoreBossTNTAttack", {place, Chance().Range(MinTimer, MaxTimer)});
    }
}

void BearBoss::SyncVoreBossTNTAttack(Vector3 place, float fuse) {
    constexpr float angle = 68;
    LobbedShot* stick = Lob(*this, BearBossTnt, TntSpawnPos->Position(), place, angle);
    if (stick) static_cast<::BearBossTnt*>(stick)->SetFuse(fuse);
}

void BearBoss::PickaxeAttackAnimStart() {
    Vector3 place = Arena(1).Clamp(PickaxeSpawnPos->Position());
    thrownPickaxe = static_cast<::BearPickaxe*>(
        Shoot(*this, BearPickaxe, place, object->Rotation(), {.threat = "BearVorePickaxe"}));
}

// ---- Traps ----

// Alternates between a line of traps across the arena and one along it. He stands at one end, and
// the far trap lies at the other.
void BearBoss::GoToTrapPos() {
    _isHorizontal = !_isHorizontal;
    Area here = _isHorizontal ? Arena(2, 2, 3.5f, 5) : Arena(3), there = here;
    float Vector3::*axis = _isHorizontal ? &Vector3::x : &Vector3::z;
    float depth = (here.to.*axis - here.from.*axis) / 3 - 1;
    here.to.*axis = here.from.*axis + depth;
    there.from.*axis = there.to.*axis - depth;
    if (Chance().Range(0, 2) == 0) std::swap(here, there);
    _farTrapPos = Spot(there).OnFreeGround().Choose();
    GoTo(Spot(here).OnFreeGround().Choose(), SpeedToTrapPos);
}

Vector3 BearBoss::DirectionForTraps() const {
    return FlatDirection(object->Position(), _farTrapPos);
}

void BearBoss::TrapAttackStartAnim() {
    if (IsOwner()) StartRoutine(SpawnTraps());
}

// Lays one in front of him, one far away, and one where a player is.
Routine BearBoss::SpawnTraps() {
    constexpr float distanceAhead = 1.5f;
    std::vector<Vector3> places{object->Position() + object->Forward() * distanceAhead,
                                _farTrapPos};
    if (SceneObject* target = FindClosestPlayer()) places.push_back(target->Position());
    for (Vector3 place : places) {
        if (IsDead) break;
        Share("SyncVoreTrap", {place});
        co_await ActiveSeconds(DelayForTraps);
    }
}

void BearBoss::SyncVoreTrap(Vector3 place) {
    if (::BearBossTrap* trap = Create(BearTrap, place.Flat(), object->Rotation()))
        trap->SetParameters(*this, FrozeDuration, FrozeTicks);
}

// ---- Spinning after a player ----

void BearBoss::StartFollow(SceneObject& target) {
    _targetToFollow = &target;
    AimAt(target);
    animator->SetBool("Follow", true);
}

void BearBoss::StopFollow() {
    CanStartFollow = false;
    animator->SetBool("Follow", false);
}

void BearBoss::Spin() {
    if (!CanStartFollow) return TurnTowards(*object, _dirToFollow, 2 * RotationSpeed * FrameTime());
    object->SetRotation(Quaternion::Look(_dirToFollow));
    object->SetPosition(object->Position() + _dirToFollow * (Stats()->AttackSpeed * FrameTime()));
    constexpr float shortest = 0.2f;  // seconds from one turn to the next
    if ((timeSinceTurn += FrameTime()) >= shortest && TurnBack()) timeSinceTurn = 0;
}

// At a wall near the place he last aimed at, he bounces off like a ball; at any other wall he aims
// again. If he has passed a player who stayed put, he turns back without a wall.
bool BearBoss::TurnBack() {
    constexpr float near = 3.5f;
    Vector3 place = object->Position() + Vector3{0, 0.5f, 0};
    auto wall = Physics::Raycast(place, _dirToFollow, RayDistance, OuterWalls);
    if (wall && (!_targetToFollow || Distance(wall->point, _lastFollowingTargetPos) <= near)) {
        _dirToFollow = Reflect(_dirToFollow, wall->normal);
        return true;
    }
    if (!_targetToFollow) return false;
    Vector3 target = _targetToFollow->Position(), toTarget = target - object->Position();
    bool hasStayed = Distance(target, _lastFollowingTargetPos) < 1;
    bool isPast = Dot(toTarget, _dirToFollow) < 0 && toTarget.Length() > WayPast;
    if (!wall && !(hasStayed && isPast)) return false;
    AimAt(*_targetToFollow);
    return true;
}

void BearBoss::AimAt(const SceneObject& target) {
    _lastFollowingTargetPos = target.Position();
    _dirToFollow = FlatDirection(object->Position(), _lastFollowingTargetPos);
}

// ---- Death ----

void BearBoss::DieAnimation() {
    OpenDeathPortal(VizuPortal, *object, object->Position());
}
