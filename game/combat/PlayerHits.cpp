#include "engine/animation/Animator.h"
#include "engine/physics/Physics.h"
#include "engine/sound/Sound.h"
#include "game/combat/DamageControl.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/Parameters.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/services/ParticleManager.h"
#include "game/stage/GameControl.h"
#include "game/stage/StagePause.h"
#include "game/stage/TutorialRun.h"

void Player::OnTakeDamage(std::shared_ptr<Damage> damage, Ref<CharacterBehavior> damageDealer,
                          bool ignoreCollisionResistance) {
    if (TutorialRun::Present) ++TutorialRun::Present->PlayerHitCounter;
    if (PlayerDied || _currentResistance > 0 || InvincibilityStarActivated) return;
    if (CollisionResistance && !ignoreCollisionResistance) return;
    if (!ignoreCollisionResistance) CollisionResistance = true;
    damage->ApplyDamageEffect(*object);
    _currentResistance = ResistanceTime;
    if (!Stats()->DamageControl->AddDamage(damage, damageDealer)) return;
    ParticleManager::ShowAt("PlayerHit", object->Position() + Vector3{0, 0.3f, 0});
    Sound::Play("Player_recieveDamage");
}

// Only the hero's own client knows his size, so the partner's has to be told about the hit.
void Player::Trample(const SceneObject& enemy) const {
    DamageControl* damageControl = enemy.Get<DamageControl>();
    if (!damageControl || !damageControl->Owner || IsStagePaused()) return;
    int amount = RoundToInt(Stats()->CurrentDamage * 0.5);
    damageControl->AddDamage(std::make_shared<CollisionDamage>(amount), nullptr);
    DamageRules::ReplicateDamage(*damageControl->Owner, amount, false);
}

void Player::OnTriggerEnter(Collider* other) {
    if (other->object->tag == "Enemy" && Stats()->HasPowerup(InGamePowerup::Giant))
        Trample(*other->object);
    if (other->object->layer != Parameters::SpikesLayer || InvincibilityStarActivated) return;
    constexpr uint32_t spikes = LayerMask(Parameters::SpikesLayer);
    if (!Physics::OverlapBox(object->Position(), Vector3::One(), {}, spikes).empty())
        AddSpikeDamage = true;
}

void Player::OnTriggerStay(Collider* other) {
    if (other->object->layer == Parameters::SpikesLayer) IsInSpikeTrigger = true;
}

void Player::OnTriggerExit(Collider* other) {
    if (other->object->layer == Parameters::SpikesLayer) --NumberOfSpikesInTrigger;
}

void Player::TakeSpikeHit() {
    PlayerParameters& stats = *Stats();
    if (stats.IsSpikeDamageResistant) return;
    stats.IsSpikeDamageResistant = true;
    stats.DamageControl->AddDamage(std::make_shared<TrapDamage>(SpikeDamage), nullptr);
}

// One hit on entering, then one at regular intervals for as long as the hero stays in the spikes.
void Player::UpdateSpikeDamage() {
    if (InvincibilityStarActivated) return;
    PlayerParameters& stats = *Stats();
    auto resetTimers = [&stats] {
        stats.SpikeDamageResistanceTimer = stats.SpikeDamageResistanceTimerReset;
        stats.SpikeTriggerDamageTimer = stats.SpikeTriggerDamageTimerReset;
    };
    if (stats.IsSpikeDamageResistant && (stats.SpikeDamageResistanceTimer -= FrameTime()) <= 0) {
        resetTimers();
        stats.IsSpikeDamageResistant = false;
        AddSpikeDamage = false;
    }
    if (AddSpikeDamage) TakeSpikeHit();
    if (!IsInSpikeTrigger || (stats.SpikeTriggerDamageTimer -= FrameTime()) > 0) return;
    if (NumberOfSpikesInTrigger > 0) TakeSpikeHit();
    resetTimers();
    IsInSpikeTrigger = false;
}

void Player::FallDown() {
    if (Animator) Animator->SetBool("DeathBool", true);  // a plane has none
}

void Player::StandUpIfAlive() {
    if (Stats()->CurrentHP > 0 && Animator) Animator->SetBool("DeathBool", false);
}

void Player::DoOnDeath() {
    if (PlayerDied) return;
    Sound::Play("Player_Died");
    ParticleManager::ShowAt("PlayerDeath", object->Position());
    FallDown();
    Stats()->DamageControl->ClearAllDamages();
    GameControl::Instance->DoOnDeath();
}
