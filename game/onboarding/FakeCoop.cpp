#include "game/onboarding/FakeCoop.h"

#include "engine/Random.h"
#include "engine/Scenes.h"
#include "engine/animation/Animator.h"
#include "engine/navigation/Agent.h"
#include "engine/sound/Sound.h"
#include "engine/trees/BehaviourTree.h"
#include "game/combat/Arena.h"
#include "game/combat/DamageControl.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/Parameters.h"
#include "game/combat/Player.h"
#include "game/combat/Sight.h"
#include "game/combat/Steering.h"
#include "game/combat/Walls.h"
#include "game/onboarding/HealthBarMentor.h"
#include "game/onboarding/MentorBullet.h"
#include "game/onboarding/MentorSwicher.h"
#include "game/onboarding/TutorialManager.h"
#include "game/services/ParticleManager.h"
#include "game/stage/GameControl.h"

DESCRIBE(FakeCoop, MatrixMovingEnemies, WaitAtStartTime, PositionNearGate, ClearShootingPos, Bullet,
         BulletSpawnerPos, SphereRadius, TimeForDodge, DodgeChance)

void FakeCoop::OnFirstFrame() {
    MatrixMovingEnemies::OnFirstFrame();
    Begin(Activity::Waits);
    HealthBarMentor::ShowOver(*object);
    TutorialManager* tutorial = TutorialManager::Instance.Get();
    if (tutorial && tutorial->HealtfOfFakeCoop > 0) Stats()->CurrentHP = tutorial->HealtfOfFakeCoop;
}

// His behaviour tree runs only during the fight.
void FakeCoop::Begin(Activity next) {
    _activity = next;
    BehaviourTree->SetEnabled(next == Activity::Fights);
}

bool FakeCoop::IsMoving() const {
    return _activity == Activity::Dodges || MatrixMovingEnemies::IsMoving();
}

void FakeCoop::OnFrame() {
    KeepHealth();
    MatrixMovingEnemies::OnFrame();
    if (IsHeld() || _activity == Activity::Leaves) return;
    const GameControl& stage = *GameControl::Instance;
    if (stage.EnemyParametersAssignedFlag && stage.EnemyDictionary.IsEmpty()) {
        const TutorialManager* tutorial = TutorialManager::Instance.Get();
        if (tutorial && tutorial->IsThereBossGate) return Begin(Activity::Waits);
        float delay = _activity == Activity::Relocates ? 0 : 1;
        Begin(Activity::Leaves);
        StartRoutine(Leave(delay));
    } else if (_activity == Activity::Waits) {
        if ((WaitAtStartTime -= FrameTime()) <= 0) Begin(Activity::Fights);
    } else if (_activity == Activity::Fights) {
        if ((_currentDodgeTime -= FrameTime()) <= 0) DodgeBullet();
    } else if (_activity == Activity::Relocates) {
        if (!HasTarget() || HasClearShot() || !agent->HasDestination()) Begin(Activity::Fights);
    } else {
        constexpr float speed = 5;
        StepTowards(*object, _dodgeMovePos, speed * FrameTime());
        if (IsAt(*object, _dodgeMovePos)) Begin(Activity::Fights);
    }
}

// ---- Health ----

// The tutorial carries his health over from room to room.
void FakeCoop::KeepHealth() {
    int& health = Stats()->CurrentHP;
    health = std::max(health, MinHealth);
    if (TutorialManager::Instance) TutorialManager::Instance->HealtfOfFakeCoop = health;
}

void FakeCoop::OnTakeDamage(std::shared_ptr<Damage> damage, Ref<CharacterBehavior> damageDealer,
                            bool) {
    ParticleManager::ShowAt("PlayerHit", object->Position() + Vector3{0, 0.3f, 0});
    Sound::Play("Player_recieveDamage", Parameters::PartnersHitVolume);
    Stats()->DamageControl->AddDamage(std::move(damage), damageDealer);
}

// Enemy shots react only to players, so he removes the ones that hit him.
void FakeCoop::OnTriggerEnter(Collider* other) {
    SceneObject& what = *other->object;
    bool isShot = what.tag == "Bullet" && what.layer != object->layer;
    bool isEnemy = what.layer == Parameters::EnemyLayer || what.layer == Parameters::FlyEnemyLayer;
    if (!isShot && !isEnemy) return;
    ParticleManager::ShowAt("PlayerHit", object->Position() + Vector3{0, 0.3f, 0});
    bool isWeak = Stats()->CurrentHP <= MinHealth;
    if (isWeak || Chance().Chance(DodgeChance)) {
        DamageRules::ShowWord(*this, "Dodge", {1, 0.92f, 0.016f, 1});
        animator->SetTrigger("Dodge");
        return;
    }
    constexpr int damage = 50;
    Stats()->DamageControl->AddDamage(std::make_shared<RangedDamage>(damage, nullptr), nullptr);
    if (auto* shot = what.GetInParents<Projectile>())
        shot->OnBlocked();
    else if (isShot)
        what.Destroy();
}

// ---- Shots ----

void FakeCoop::FindClossestEnemy() {
    Vector3 position = object->Position();
    ClossestEnemy = LookForEnemies(position).Nearest(position);
}

bool FakeCoop::HasTarget() const {
    return ClossestEnemy && GameControl::Instance->EnemyDictionary.Has(ClossestEnemy.Get());
}

bool FakeCoop::HasClearShot() const {
    return HasTarget() && LookForEnemies(object->Position()).Sees(*ClossestEnemy);
}

void FakeCoop::Attack() {
    if (!HasTarget()) return;
    constexpr float tolerance = 1;
    Vector3 direction = FlatDirection(object->Position(), ClossestEnemy->Position());
    TurnTowards(*object, direction, agent->turningSpeed * FrameTime());
    if (!Faces(*object, direction, tolerance) || (_fireSpeed -= FrameTime()) > 0) return;
    _fireSpeed = 1 / Stats()->AttackSpeed;
    Shoot();
    FindClossestEnemy();
    if (HasTarget() && !HasClearShot()) Relocate();
}

void FakeCoop::Shoot() {
    animator->Play("ShootState", 1);
    Vector3 muzzle = BulletSpawnerPos->Position();
    Create(Bullet, muzzle, BulletSpawnerPos->Rotation())->SetDamage(Stats()->CurrentDamage);
    if (SceneObject* flash = ParticleManager::ShowAt("DefaultShoot", muzzle, 2))
        flash->SetRotation(object->Rotation());
    Sound::Play("FakeCoOpShoot");
}

void FakeCoop::Relocate() {
    if (ClearShootingPos.empty()) return;
    _hitWallCount = (_hitWallCount + 1) % int(ClearShootingPos.size());
    Begin(Activity::Relocates);
    SetDestination(ClearShootingPos[size_t(_hitWallCount)]);
}

// ---- Stepping aside ----

void FakeCoop::DodgeBullet() {
    if (!StartAttacking) return;
    constexpr float step = 1.2f;
    Vector3 position = object->Position();
    auto isDangerous = [&](const RayHit& hit) {
        const SceneObject& what = *hit.collider->object;
        return what.layer == Parameters::EnemyLayer ||
               (what.tag == "Bullet" && what.layer != object->layer);
    };
    auto hits =
        Physics::SphereCastAll(position + Vector3::Up(), SphereRadius, object->Forward(), 1);
    auto danger = std::ranges::find_if(hits, isDangerous);
    if (danger == hits.end()) return;
    _currentDodgeTime = TimeForDodge;
    Vector3 aside =
        Quaternion::Euler(0, 90, 0) * (danger->point - position).Flat().Normalized() * step;
    if (!Arena(0.5f).Has(position + aside)) aside = -aside;
    if (!CanStepTo(position + aside)) return;
    _dodgeMovePos = position + aside;
    object->SetRotation(Quaternion::Look(aside));
    Begin(Activity::Dodges);
}

bool FakeCoop::CanStepTo(Vector3 position) const {
    bool isOnGround = Distance(Navigation::Slide(object->Position(), position), position) < 0.1f;
    return isOnGround && HasClearPath(*object, position, EnemyLayers);
}

// ---- Leaving the room ----

Routine FakeCoop::Leave(float delay) {
    co_await ActiveSeconds(delay);
    SetDestination(PositionNearGate);
    while (!IsAt(*object, PositionNearGate, 0.3f)) co_await NextFrame();
    const TutorialManager* tutorial = TutorialManager::Instance.Get();
    if (tutorial && tutorial->IsInLastRoom()) {
        StartRoutine(Greet());
        co_return;
    }
    co_await Until([] { return Scenes::FindByTag("NextLevel") != nullptr; });
    Vector3 outside = Scenes::FindByTag("NextLevel")->Position() + Vector3{0, 0, 1.5f};
    while (Navigation::Find(object->Position(), outside).kind != NavPath::Kind::Complete)
        co_await NextFrame();
    SetDestination(outside);
    while (!IsAt(*object, outside, 0.3f)) co_await NextFrame();
    object->Destroy();
}

Routine FakeCoop::Greet() {
    constexpr float interval = 3;
    object->Get<MentorSwicher>()->ReleaseLeftHand();
    for (float wait = 0;; co_await NextFrame()) {
        if (!Player::Instance || IsHeld()) continue;
        Vector3 direction = FlatDirection(object->Position(), Player::Instance->object->Position());
        TurnTowards(*object, direction, agent->turningSpeed * FrameTime());
        if ((wait -= FrameTime()) > 0 || !Faces(*object, direction, 10)) continue;
        wait = interval;
        animator->Play("Wave", 1);
    }
}
