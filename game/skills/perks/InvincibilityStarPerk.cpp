#include "game/skills/perks/InvincibilityStarPerk.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/sound/Sound.h"
#include "game/GameSettings.h"
#include "game/combat/Parameters.h"
#include "game/combat/PlayerBehavior.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/services/ParticleManager.h"
#include "game/skills/Skill.h"
#include "game/stage/PrefabManager.h"
#include "game/stage/Roster.h"
#include "game/stage/StagePause.h"

DESCRIBE(InvincibilityStarPerk, ActivatedOnTimePerk, InvincibilityStar)

InvincibilityStarPerk* InvincibilityStarPerk::PlaceOn(PlayerBehavior& target) {
    Vector3 position = target.object->Position() + Parameters::ShieldGuardOffset;
    SceneObject* star =
        Create(PrefabManager::Instance->InvincibilityStarPrefab, position, {}, target.object);
    auto* perk = star->Get<InvincibilityStarPerk>();
    perk->SetTarget(&target);
    return perk;
}

void InvincibilityStarPerk::OnFirstFrame() {
    _isActive = true;
    if (Target) Target->InvincibilityStarActivated = true;
    if (const auto* record = Skill::Record(SkillsID::ForceFieldID)) {
        _durationReset = record->Duration;
        _activationTimeReset = record->TickInterval;
    }
    _collider = object->Get<Collider>();
}

void InvincibilityStarPerk::OnFrame() {
    if (IsStagePaused()) return;
    if (_isActive) {
        if (Target) Target->InvincibilityStarActivated = true;  // another star may have cleared it
        constexpr float warning = 0.5f;
        if (auto* bubble = InvincibilityStar ? InvincibilityStar->Get<Animator>() : nullptr)
            bubble->SetBool("Ends", Duration <= warning);
        if ((Duration -= FrameTime()) > 0) return;
        DisablePerk();
        Duration = _durationReset + _extraDuration;
    } else if (Target && Target->IsMine()) {  // the partner's client switches its own star on
        if ((ActivationTime -= FrameTime()) > 0) return;
        EnablePerk();
        ActivationTime = _activationTimeReset;
    }
}

void InvincibilityStarPerk::OnDestroy() {
    if (_isActive && Target) Target->InvincibilityStarActivated = false;
}

void InvincibilityStarPerk::Switch(bool isOn) {
    _isActive = isOn;
    if (Target) Target->InvincibilityStarActivated = isOn;
    if (InvincibilityStar) InvincibilityStar->SetActive(isOn);
    if (_collider) _collider->SetEnabled(isOn);
}

void InvincibilityStarPerk::EnablePerk() {
    if (!Roster::Present || Roster::Present->EnemyDictionary.IsEmpty()) return;
    Sound::Play("ForceField_OnEnable");
    Switch(true);
    if (!GameSettings::IsSinglePlayer() && Target && Target->IsMine())
        PhotonNetworkExtension::RPC("EnableInvincibilityShield", RpcTarget::Others, {},
                                    Target->photonView);
}

void InvincibilityStarPerk::DisablePerk() {
    Sound::Play("ForceField_OnDisable");
    Switch(false);
}

void InvincibilityStarPerk::ExtendDuration(float seconds) {
    Duration += seconds;
    _extraDuration += seconds;
}

void InvincibilityStarPerk::OnTriggerEnter(Collider* other) {
    const std::string& tag = other->object->tag;
    if (tag == "Bullet")
        DoOnTrigger(other);
    else if (tag == "Enemy" || tag == "Obstacle")
        ParticleManager::Instance->InstantiateForceFieldHitEffect(InvincibilityStar.Get(),
                                                                  other->object);
}

void InvincibilityStarPerk::DoOnTrigger(Collider* other) {
    if (other->object->tag != "Bullet") return;
    Sound::Play("ForceField_OnHit");
    ParticleManager::Instance->InstantiateForceFieldHitEffect(InvincibilityStar.Get(),
                                                              other->object);
    Block(*other->object);
}
