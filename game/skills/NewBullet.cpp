#include "game/skills/NewBullet.h"

#include <algorithm>

#include "engine/Content.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "game/combat/DamageControl.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/Parameters.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/combat/Walls.h"
#include "game/services/ParticleManager.h"
#include "game/skills/BulletSkills.h"
#include "game/skills/SkillControl.h"
#include "game/stage/Roster.h"
#include "game/stage/StagePause.h"
#include "game/stage/sound/SoundNotDestructible.h"

DESCRIBE(NewBullet, Component, Speed, TimeToLive)
DESCRIBE(DefaultPlayerBullet, NewBullet)

void NewBullet::CheckContent(ContentReport& report) const {
    report.Check(Speed > 0 && TimeToLive > 0, "Speed and TimeToLive must be above 0");
}

void NewBullet::SetOwner(Ref<CharacterBehavior> owner) {
    Owner = owner;
    BulletDamage = owner->CharacterParameters->CurrentDamage;
    InitializeDamageList();
    ShowSkills();
    InitializeBulletBehaviours();
}

static SkillControl* SkillsOf(const Ref<CharacterBehavior>& owner) {
    auto* player = dynamic_cast<PlayerBehavior*>(owner.Get());
    return player ? player->SkillControl.Get() : nullptr;
}

void NewBullet::InitializeDamageList() {
    DamagesToDeal.clear();
    SkillControl* skills = SkillsOf(Owner);
    if (!skills) return;
    for (auto& skill : skills->GetBulletSkills()) DamagesToDeal.push_back(skill->GetDamage());
    if (BulletDamage != 0 && RemoveFirstDamage<RangedDamage>())
        DamagesToDeal.push_back(std::make_shared<RangedDamage>(BulletDamage, Owner));
}

// Attaches the effects of fire, frost and poison to the bullet for its whole flight.
void NewBullet::ShowSkills() {
    SkillControl* skills = SkillsOf(Owner);
    if (!skills) return;
    for (auto& skill : skills->GetBulletSkills()) {
        SceneObject* effect = skill->GetBulletEffect();
        if (!effect) continue;
        effect->SetParent(object);
        effect->SetLocalPosition({});
        effect->SetRotation(Quaternion::Look(-object->Forward()));
        effect->SetLocalScale(Vector3::One());
    }
}

void NewBullet::ScaleModel(float factor) {
    if (object->Children().empty()) return;
    SceneObject& model = *object->Children().front();
    model.SetLocalScale(model.LocalScale() * factor);
}

void NewBullet::ShiftModel(float toTheRight) {
    if (!object->Children().empty())
        object->Children().front()->SetLocalPosition({toTheRight, 0, 0});
}

void NewBullet::InitializeBulletBehaviours() {
    BulletBehaviourSkills.clear();
    SkillControl* skills = SkillsOf(Owner);
    if (!skills) return;
    BulletBehaviourSkills = skills->GetBulletBehaviours();
    for (auto& skill : BulletBehaviourSkills)
        if (!IsExactly<HolyTouchSkill>(*skill)) skill->SetBehaviour(*this);
}

void NewBullet::InitializeBullet() {
    Direction = object->Forward().Flat().Normalized();
    DamagesToDeal.clear();  // rebuilt on each hit
    BulletBehaviourSkills.clear();
    if (const GamesparksData::SkillData* ricochet = Skill::Record(SkillsID::RicochetID)) {
        RicochetRadius = ricochet->Radius;
        _ricochetDamageReduction = ricochet->BaseDamageReduction / 100;
    }
    if (const GamesparksData::SkillData* bounce = Skill::Record(SkillsID::BouncyWallID))
        _bouncyWallDamageReduction = bounce->BaseDamageReduction / 100;
}

void NewBullet::OnFrame() {
    if (IsStagePaused()) return;
    TimeToLive -= FrameTime();
    if (TimeToLive > 0)
        Move();
    else
        object->Destroy();
}

void NewBullet::Move() {
    if (BounceEnabled) PerformBounceIfNeeded();
    if (RicochetEnabled && IsAvailableForRichochet) {
        PerformRicochetIfNeeded();
        if (BounceEnabled) PerformBounceIfNeeded();  // a wall may be in the new direction too
    }
    object->SetPosition(object->Position() + Direction * (Speed * FrameTime()));
}

void NewBullet::FaceDirection() {
    object->SetRotation(Quaternion::Look(Direction));
}

// Bullets that reach a stone hit whoever flies above it, whether they can bounce off or not.
bool NewBullet::HitsEnemyAbove(float stoneDistance) const {
    constexpr float halfTile = 0.5f;
    auto isFlying = [](const RayHit& hit) {
        const auto* enemy = hit.collider->object->Get<EnemyBehavior>();
        return enemy && enemy->IsFlying;
    };
    return std::ranges::any_of(
        Physics::RaycastAll(object->Position(), Direction, stoneDistance + halfTile, EnemyLayers),
        isFlying);
}

void NewBullet::PerformBounceIfNeeded() {
    while (BounceCounter <= Parameters::MaxBounces) {  // in a corner, the next wall is as near
        auto wall = Physics::Raycast(object->Position(), Direction, 1.5f, AllWalls);
        if (!wall || wall->distance > Speed * FrameTime() || HitsEnemyAbove(wall->distance)) return;
        object->SetPosition(wall->point - Direction * _bulletModelRadius);
        Direction = Reflect(Direction, wall->normal).Normalized();
        FaceDirection();
        ++BounceCounter;
        UpdateDamageOnBulletBounce();
    }
    object->Destroy();
}

// Weaker bullets look smaller.
static constexpr float BounceShrinkFactor = 0.85f;

void NewBullet::UpdateDamageOnBulletBounce() {
    ScaleModel(BounceShrinkFactor);
    BulletDamage = RoundToInt(_bouncyWallDamageReduction * float(BulletDamage));
}

void NewBullet::UpdateDamageOnRicochet() {
    ScaleModel(BounceShrinkFactor);
    BulletDamage = RoundToInt(_ricochetDamageReduction * float(BulletDamage));
}

void NewBullet::PerformRicochetIfNeeded() {
    std::vector<SceneObject*> near;
    Vector3 position = object->Position();
    for (auto& [enemyObject, enemy] : Roster::Present->EnemyDictionary) {
        if (!enemyObject || !enemy || enemyObject == _lastHitEnemy || enemy->IsHidden ||
            enemy->IsDead)
            continue;
        if (Distance(enemyObject->Position(), position) <= RicochetRadius)
            near.push_back(enemyObject.Get());
    }
    if (near.empty()) return object->Destroy();
    // Keeps its height, as flying enemies have their own position on the ground.
    Vector3 toEnemy = (Chance().Pick(near)->Position() - position).Flat();
    if (toEnemy != Vector3{}) Direction = toEnemy.Normalized();
    FaceDirection();
    IsAvailableForRichochet = false;
    ++RicochetCounter;
    UpdateDamageOnRicochet();
    if (RicochetCounter > Parameters::RicochetMaximum) object->Destroy();
}

bool NewBullet::IsTarget(const Collider& other) {
    return other.object->tag == "Enemy" || other.object->tag == "CrateModificator";
}

// In a duel, heroes are targets too.
void NewBullet::HitHero(Player& hero) {
    hero.OnTakeDamage(std::make_shared<RangedDamage>(BulletDamage, Owner), Owner, true);
    object->Destroy();
}

void NewBullet::DoOnTrigger(Collider& other) {
    if (!IsTarget(other) || (Owner && other.object == Owner->object)) return;
    if (Player* hero = other.object->Get<Player>()) return HitHero(*hero);
    SceneObject& target = *other.object;
    ParticleManager::ShowOnCharacter("EnemyHit", target);
    IsAvailableForRichochet = true;
    _lastHitEnemy = &target;
    if (object->tag == "Bullet") ApplyDamages(target);
    for (auto& damage : DamagesToDeal) damage->ApplyDamageEffect(target);
    if (Ref<EnemyBehavior>* enemy = Roster::Present->EnemyDictionary.Find(&target))
        (*enemy)->Knockback(Owner.Get());
    if (SoundNotDestructible::Instance)
        SoundNotDestructible::Instance->EnemyRecieveDamageSound(
            dynamic_cast<PlayerBehavior*>(Owner.Get()));
    if (!PiercingEnabled && !RicochetEnabled) object->Destroy();
}

void NewBullet::ApplyDamages(SceneObject& target) {
    InitializeDamageList();  // with the bullet's remaining damage
    EnemyBehavior* enemy = target.Get<EnemyBehavior>();
    DamageControl* queue = enemy ? enemy->CharacterParameters->DamageControl.Get() : nullptr;
    if (!queue) return;
    for (auto& damage : DamagesToDeal) queue->AddDamage(damage, Owner);
}

void NewBullet::DoOnCollision(const Contact& contact) {
    SceneObject& other = *contact.other->object;
    if (other.tag == "Player" || other.tag == "FakePlayer") return;
    if (other.layer == Parameters::WallLayer || other.layer == Parameters::StaticWallLayer) {
        IsAvailableForRichochet = true;
        PlayEnvironmentHitEffect();
        if (!BounceEnabled) TimeToLive = 0;  // so that it still hits an enemy standing there
    }
    if (other.tag == "Door") {
        PlayEnvironmentHitEffect();
        object->Destroy();
    }
}

void NewBullet::PlayEnvironmentHitEffect() {
    ParticleManager::ShowAt("EnvironmentEffect", object->Position());
}
