#include "game/multiplayer/FakePlayer.h"

#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/sound/Sound.h"
#include "game/combat/DamageControl.h"
#include "game/combat/Parameters.h"
#include "game/combat/PlayerParameters.h"
#include "game/combat/SpecialAttacks.h"
#include "game/combat/Weapon.h"
#include "game/multiplayer/GameManagerForMultiplayer.h"
#include "game/multiplayer/NetworkView.h"
#include "game/multiplayer/PlayerObservable.h"
#include "game/services/ParticleManager.h"
#include "game/stage/GameControl.h"
#include "game/stage/ResourcesManager.h"

DESCRIBE(FakePlayer, PlayerBehavior, SpecialAttack)

void FakePlayer::OnFirstFrame() {
    Animator = object->Get<class Animator>();
}

bool FakePlayer::IsStandIn() const {
    return object->tag == "Player";
}

void FakePlayer::OnFrame() {
    if (!GameControl::Instance) return;
    if (PlayerObservable->Shoot && !GameControl::Instance->IsPaused() && !FakePlayerDied) Attack();
    if (IsStandIn() && Stats()->CurrentHP < 1) return DieAsStandIn();
    ChargeByWalking();
}

void FakePlayer::DieAsStandIn() {
    PlayerObservable->DoOnDeathRPC();
    if (GameManagerForMultiplayer* coordinator = GameManagerForMultiplayer::Instance.Get())
        std::erase_if(coordinator->PlayerAvailabilityStatus,
                      [&](auto& player) { return player.PhotonViewID == photonView->ViewID; });
    object->DestroyAfter(2);
}

void FakePlayer::ChargeByWalking() {
    if (GameControl::Instance->EnemyDictionary.IsEmpty()) {
        ChargeSpecialAttack = false;
    } else if (object->Position() != _prevPos && !PlayerObservable->Shoot && !FakePlayerDied &&
               Animator->GetBool("Run")) {
        ChargeSpecialAttack = true;
        _prevPos = object->Position();
    }
}

void FakePlayer::Attack() {
    ChargeSpecialAttack = false;
    if (SpecialAttack && SpecialAttack->DoSpecialAttack) SpecialAttack->WaitForMove = true;
}

void FakePlayer::CalcualteDelay(const Values& calculateData) {
    Animator->Play("ShootState", 1);
    if (calculateData.size() > 1)
        if (auto* angles = calculateData[1].As<Vector3>())
            WeaponInHand->BulletSpawnPosition->SetRotation(Quaternion::Euler(*angles));
    WeaponInHand->Shoot();
    WeaponInHand->ShowMuzzleFlash();
}

void FakePlayer::SetWeaponName(const std::string& name) {
    if (Sound::Exists(name)) WeaponInHand->WeaponSound = name;
}

void FakePlayer::OnTakeDamage(std::shared_ptr<Damage> damage, Ref<CharacterBehavior> damageDealer,
                              bool) {
    ParticleManager::ShowAt("PlayerHit", object->Position() + Vector3{0, 0.3f, 0});
    Sound::Play("Player_recieveDamage", Parameters::PartnersHitVolume);
    if (!damage) return;
    damage->ApplyDamageEffect(*object);
    if (IsStandIn() && !InvincibilityStarActivated)
        Stats()->DamageControl->AddDamage(damage, damageDealer);
}
