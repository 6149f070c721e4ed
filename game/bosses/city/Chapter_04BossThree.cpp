#include "game/bosses/city/Chapter_04BossThree.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Body.h"
#include "engine/sound/Sound.h"
#include "game/combat/Arena.h"
#include "game/combat/OwningPlayer.h"
#include "game/combat/Steering.h"
#include "game/enemies/core/ReturningShot.h"
#include "game/enemies/core/Shooting.h"
#include "game/enemies/core/Spinning.h"
#include "game/multiplayer/RemoteCalls.h"

DESCRIBE(Chapter_04BossThree, GlidingEnemy, Ch_04BossThreeSawRegularBulletOne,
         Ch_04BossThreeSawRegularBulletTwo, Ch_04BossThreeSawDropedBullet, _circlePositions,
         SpawnPos, MaxNumOfForwardBullets, MaxNumOfDropedBullets, AngleForForwardAttack,
         TurnForForwardAttack, DistFromDropedBullets)
DESCRIBE_MORE(Chapter_04BossThree, SpinAttack_AnimEvent, ForwardAttack_AnimEvent,
              PowerUpAttack_AnimEvent)
MASTER_CALLS(Chapter_04BossThree, SyncForwardAttack, SyncPowerUpAttack, SyncSpinAttack)
DESCRIBE(Ch_04BossThreeDropedBullet, LobbedShot, Speed, DelayToStartMove, CatchDistance,
         RotatingObject)

void Chapter_04BossThree::CheckContent(ContentReport& report) const {
    report.Check(MaxNumOfForwardBullets >= 1, "MaxNumOfForwardBullets must be at least 1");
}

void Chapter_04BossThree::StartAttack() {
    GlidingEnemy::StartAttack();
    animator->SetInteger("Kind", int(AttackType));
    _numOfForwardBullets = 0;
}

// Called every frame until the clip reaches its last throw.
void Chapter_04BossThree::Attack() {
    if (AttackType == Ch_04BossThreeAttackTypes::ForwardAttack && _target)
        TurnTowards(*object, FlatDirection(object->Position(), _target->Position()),
                    TurnForForwardAttack * FrameTime());
}

void Chapter_04BossThree::SpinAttack_AnimEvent() {
    if (!StartAttacking) return;
    StopAttack();
    Share("SyncSpinAttack");
}

void Chapter_04BossThree::SyncSpinAttack() {
    Shoot(*this, Ch_04BossThreeSawRegularBulletOne, _circlePositions,
          {.sound = "BossTree_CircleAttack"});
}

void Chapter_04BossThree::ForwardAttack_AnimEvent() {
    if (!StartAttacking) return;
    if (++_numOfForwardBullets == MaxNumOfForwardBullets) StopAttack();
    float yaw = Chance().Range(-AngleForForwardAttack, AngleForForwardAttack);
    SpawnPos->SetLocalRotation(Quaternion::Euler(0, yaw, 0));
    Share("SyncForwardAttack", {SpawnPos->Position(), SpawnPos->Rotation().EulerAngles()});
}

void Chapter_04BossThree::SyncForwardAttack(Vector3 position, Vector3 angles) {
    Shoot(*this, Ch_04BossThreeSawRegularBulletTwo, position, Quaternion::Euler(angles),
          {.sound = "BossTree_ForwardAttack"});
}

static std::vector<Area> AlongWalls() {
    Area left = Arena(0.5f), right = left, near = left, far = left;
    left.to.x = left.from.x;
    right.from.x = right.to.x;
    near.to.z = near.from.z;
    far.from.z = far.to.z;
    return {left, right, near, far};
}

// Every wall gets one saw before any wall gets a second.
void Chapter_04BossThree::PowerUpAttack_AnimEvent() {
    Sound::Play("BossTree_DropedAttack");
    if (!StartAttacking) return;
    StopAttack();
    std::vector<Area> walls = AlongWalls();
    Chance().Shuffle(walls);
    std::vector<Vector3> landings;
    for (int i = 0; i < MaxNumOfDropedBullets; ++i) {
        Spot spot = Spot(walls[size_t(i) % walls.size()]).OnFreeGround();
        landings.push_back(spot.AwayFrom(landings, DistFromDropedBullets).Choose());
        Share("SyncPowerUpAttack", {landings.back()});
    }
}

void Chapter_04BossThree::SyncPowerUpAttack(Vector3 position) {
    constexpr float angle = 60;
    Lob(*this, Ch_04BossThreeSawDropedBullet, SpawnPos->Position(), position, angle);
}

// ---- A saw stuck in the ground ----

void Ch_04BossThreeDropedBullet::OnFirstFrame() {
    LobbedShot::OnFirstFrame();
    Speed *= SpeedFactor();
    object->SetRotation(Quaternion::Euler(0, 90 * float(Chance().Range(0, 4)), 0));
}

bool Ch_04BossThreeDropedBullet::IsMoving() const {
    return hasLanded && (!Owner || DelayToStartMove <= 0);
}

void Ch_04BossThreeDropedBullet::Fly() {
    constexpr float warning = 0.5f;  // seconds it spins before it moves off
    DelayToStartMove -= FrameTime();
    if (!hasLanded) return LobbedShot::Fly();
    RotatingObject->SetEnabled(!Owner || DelayToStartMove <= warning);
    if (!IsMoving()) return;
    if (Owner && TurnToThrower(*object, *Owner, CatchDistance)) return object->Destroy();
    object->SetPosition(object->Position() + object->Forward() * (Speed * FrameTime()));
}

void Ch_04BossThreeDropedBullet::Land() {
    constexpr float height = 0.5f;
    hasLanded = true;
    object->SetPosition(object->Position().Flat() + Vector3{0, height, 0});
    object->Get<Body>()->isKinematic = true;
}

void Ch_04BossThreeDropedBullet::OnTriggerEnter(Collider* other) {
    if (!Owner || OwningPlayer(*other)) Projectile::OnTriggerEnter(other);
}
