#include "game/skills/perks/InvincibilityStarPerk.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/sound/Sound.h"
#include "game/combat/PlayerBehavior.h"
#include "game/multiplayer/NetworkView.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/multiplayer/PlayerObservable.h"
#include "game/services/ParticleManager.h"
#include "game/skills/Skill.h"
#include "game/stage/GameControl.h"
#include "game/stage/GameSettings.h"
#include "game/stage/StagePause.h"

DESCRIBE(CloseCombatPerk, Component)
DESCRIBE(DefencePerk, CloseCombatPerk)
DESCRIBE(ActivatedOnTimePerk, DefencePerk, Duration, ActivationTime)
DESCRIBE(InvincibilityStarPerk, ActivatedOnTimePerk, InvincibilityStar)

void InvincibilityStarPerk::OnFirstFrame() {
    _isActive = true;
    if (Target) Target->InvincibilityStarActivated = true;
    if (const auto* record = Skill::Record(SkillsID::ForceFieldID)) {
        _durationReset = record->Duration;
        _activationTimeReset = record->TickInterval;
    }
    _collider = object->Get<Collider>();
}

// The partner's copy goes on when the partner says so.
bool InvincibilityStarPerk::IsOwn() const {
    if (GameSettings::IsSinglePlayer()) return true;
    return Target && Target->PlayerObservable && Target->PlayerObservable->photonView->IsMine();
}

void InvincibilityStarPerk::OnFrame() {
    if (IsStagePaused()) return;
    if (_isActive) {
        if ((Duration -= FrameTime()) > 0) return;
        DisablePerk();
        Duration = _durationReset;
    } else if (IsOwn()) {
        if ((ActivationTime -= FrameTime()) > 0) return;
        EnablePerk();
        ActivationTime = _activationTimeReset;
    }
}

void InvincibilityStarPerk::Switch(bool isOn) {
    _isActive = isOn;
    if (Target) Target->InvincibilityStarActivated = isOn;
    if (InvincibilityStar) InvincibilityStar->SetActive(isOn);
    if (_collider) _collider->SetEnabled(isOn);
}

void InvincibilityStarPerk::EnablePerk() {
    if (!GameControl::Instance || GameControl::Instance->EnemyDictionary.IsEmpty()) return;
    Sound::Play("ForceField_OnEnable");
    Switch(true);
    if (!GameSettings::IsSinglePlayer() && IsOwn())
        PhotonNetworkExtension::RPC("EnableInvincibilityShield", RpcTarget::Others, {},
                                    Target->PlayerObservable->photonView);
}

void InvincibilityStarPerk::DisablePerk() {
    Sound::Play("ForceField_OnDisable");
    Switch(false);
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
    other->object->Destroy();
}
