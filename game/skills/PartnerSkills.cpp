#include "game/skills/PartnerSkills.h"

#include "engine/SceneObject.h"
#include "engine/physics/Physics.h"
#include "game/combat/DamageControl.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/Parameters.h"
#include "game/combat/PlayerParameters.h"
#include "game/multiplayer/FakePlayer.h"
#include "game/multiplayer/PlayerObservable.h"
#include "game/services/ParticleManager.h"
#include "game/stage/PrefabManager.h"
#include "game/stage/ResourcesManager.h"
#include "game/stage/sound/OneTimeSound.h"

DESCRIBE(Adrenaline, ActivatedOnDistance)
DESCRIBE(Lightning, ActivatedOnDistance)
DESCRIBE(LightningEffectControl, Component, LightningCircle, LightningCircle2, Lightning)

SKILL(Adrenaline, Skills::Adrenaline, SkillsID::AdrenalineID, YES, "Adrenaline",
      "You shoot faster when closer with your partner!")
SKILL(Lightning, Skills::Lightning, SkillsID::LightningID, YES, "Lightning",
      "You spawn lightning between you and your friend")

using GamesparksData::SkillData;

// Returns the other player, or null when the owner plays alone.
static SceneObject* FindPartner(const PlayerBehavior& owner) {
    if (!ResourcesManager::Instance) return nullptr;
    for (const Ref<PlayerObservable>& player : ResourcesManager::Instance->AllPlayers)
        if (player && player->object != owner.object) return player->object;
    return nullptr;
}

static bool IsNear(const PlayerBehavior& owner, const SceneObject* partner, float distance) {
    return partner && Distance(owner.object->Position(), partner->Position()) < distance;
}

Adrenaline::Adrenaline(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill)
    : ActivatedOnDistance(id, skillEnum, oneTimeSkill),
      _attackSpeedIncrease(Number(&SkillData::AttackSpeedPercentage, 0) / 100) {
    DistanceForActivation = Number(&SkillData::Radius, 0);
}

void Adrenaline::CheckDistance() {
    _otherPlayer = FindPartner(*Owner);
    IsActivated = IsNear(*Owner, _otherPlayer.Get(), DistanceForActivation);
}

void Adrenaline::ActivateSkill() {
    if (IsActivated != IsSkillAdded) {
        IsSkillAdded = IsActivated;
        Owner->CharacterParameters->AttackSpeed +=
            IsActivated ? _attackSpeedIncrease : -_attackSpeedIncrease;
        Owner->UpdateAttackSpeed();
    }
    ShowRings();
}

void Adrenaline::ShowRings() {
    for (Ref<SceneObject>* ring : {&_ownRing, &_otherRing}) {
        if (IsActivated && !*ring) {
            *ring = ParticleManager::GetParticle("AdrenalineRing").gameObj;
            if (*ring) (*ring)->SetParent(Owner->object);  // both are removed with the owner
        } else if (!IsActivated && *ring) {
            (*ring)->Destroy();
        }
    }
    if (!IsActivated) return;
    if (_ownRing) _ownRing->SetPosition(Owner->object->Position());
    if (_otherRing) _otherRing->SetPosition(_otherPlayer->Position());
}

void LightningEffectControl::ShowBeam(bool isShown) {
    Lightning->SetActive(isShown);
    if (!isShown)
        _hum.Release();
    else if (!_hum)
        _hum = OneTimeSound::PlaySingleSound_Looped("Lightning_Hum");
}

void LightningEffectControl::OnFrame() {
    if (!Owner) return object->Destroy();
    LightningCircle->SetPosition(StartPoint);
    LightningCircle2->SetPosition(EndPoint);
    Lightning->SetPosition(StartPoint);
    Lightning->SetRotation(Quaternion::Look(EndPoint - StartPoint));
    Vector3 scale = Lightning->LocalScale();
    scale.z = Distance(StartPoint, EndPoint);
    Lightning->SetLocalScale(scale);
}

Lightning::Lightning(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill)
    : ActivatedOnDistance(id, skillEnum, oneTimeSkill),
      _tickInterval(Number(&SkillData::TickInterval, 0)),
      _tickIntervalReset(_tickInterval) {
    DistanceForActivation = Number(&SkillData::Radius, 0);
}

void Lightning::CheckDistance() {
    _otherPlayer = FindPartner(*Owner);
    IsActivated = IsNear(*Owner, _otherPlayer.Get(), DistanceForActivation);
    if (IsActivated && !_lightningEffectContorl && PrefabManager::Instance) {
        _lightningEffectContorl = Create(PrefabManager::Instance->LightningEffect);
        if (_lightningEffectContorl) _lightningEffectContorl->Owner = Owner->object;
    }
}

static constexpr Vector3 Height{0, 0.5f, 0};

void Lightning::ActivateSkill() {
    if (LightningEffectControl* effect = _lightningEffectContorl.Get()) {
        effect->object->SetActive(bool(_otherPlayer));
        effect->ShowBeam(IsActivated);
        effect->StartPoint = Owner->object->Position() + Height;
        if (_otherPlayer) effect->EndPoint = _otherPlayer->Position() + Height;
    }
    if (!IsActivated || (_tickInterval -= FrameTime()) > 0) return;
    _tickInterval = _tickIntervalReset;
    // The partner's client deals the damage of the partner's own skill.
    if (!IsExactly<FakePlayer>(*Owner)) Strike();
}

void Lightning::Strike() const {
    constexpr int damage = 200;
    constexpr uint32_t enemies =
        LayerMask(Parameters::BossLayer, Parameters::EnemyLayer, Parameters::FlyEnemyLayer);
    Vector3 from = Owner->object->Position() + Height;
    Vector3 toPartner = _otherPlayer->Position() + Height - from;
    for (const RayHit& hit :
         Physics::RaycastAll(from, toPartner.Flat().Normalized(), toPartner.Length(), enemies))
        if (auto* enemy = hit.collider->object->Get<EnemyBehavior>())
            enemy->CharacterParameters->DamageControl->AddDamage(
                std::make_shared<RangedDamage>(damage, nullptr), nullptr);
}
