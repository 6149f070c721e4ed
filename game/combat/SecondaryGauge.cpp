#include "game/combat/SecondaryGauge.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/Image.h"
#include "engine/sound/Sound.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/HealthUI.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/combat/SpecialAttacks.h"
#include "game/services/InTutorial.h"
#include "game/services/ParticleManager.h"
#include "game/stage/GameControl.h"

DESCRIBE(SecondaryGauge, Component, FillAmountSpeedUpFactor, signOffset, HealthUIRef, _image,
         OnAnimEventSound)
DESCRIBE(SpecialAttackImage, SecondaryGauge)

bool SecondaryGauge::IsOn() const {
    return !IsInTutorial() && GameControl::Instance && !GameControl::Instance->IsPaused();
}

float SpecialAttackImage::FillSpeed() const {
    int percent =
        Player::Instance ? Player::Instance->Stats()->SecondaryAttackChargeSpeedIcrease : 0;
    return FillAmountSpeedUpFactor * (1 + float(percent) / 100);
}

void SecondaryGauge::OnAnimEventSound() {
    Sound::Play("SpecialAttackBlinking");
}

void SecondaryGauge::OnFirstFrame() {
    _anim = object->Get<Animator>();
    if (!HealthUIRef) HealthUIRef = object->GetInParents<HealthUI>();
    if (_image) _image->fill = 0;
}

void SecondaryGauge::OnFrame() {
    if (!IsOn() || !HealthUIRef || !HealthUIRef->Target || !_image) return;
    const PlayerBehavior& target = *HealthUIRef->Target;
    if (!SpecialAttack) {
        SpecialAttack = target.object->GetInChildren<SpecialAttacks>();
        if (!SpecialAttack) return;
        SpecialAttack->ImageAnim = _anim;
    }
    bool hasEnemies = !GameControl::Instance->EnemyDictionary.IsEmpty();
    bool isCharged = SpecialAttack->DoSpecialAttack;
    if (target.ChargeSpecialAttack && !isCharged && hasEnemies)
        Charge(*target.object);
    else if (!isCharged || SpecialAttack->WaitForMove || !hasEnemies)
        Reset();
}

void SecondaryGauge::Charge(const SceneObject& target) {
    _image->fill = Clamp01(_image->fill + FillSpeed() * FrameTime());
    if (_image->fill < 1) return;
    SpecialAttack->DoSpecialAttack = true;
    Blink(true);
    OnCharged();
    sign = ParticleManager::GetParticle("SpecialAttackEffectIndicator").gameObj;
    if (!sign) return;
    sign->SetPosition(target.Position() + signOffset);
    sign->SetParent(SpecialAttack->object);
}

void SecondaryGauge::Reset() {
    _image->fill = 0;
    SpecialAttack->DoSpecialAttack = SpecialAttack->WaitForMove = false;
    Blink(false);
    if (sign) sign->Destroy();
}

void SecondaryGauge::Blink(bool isOn) {
    if (_anim) _anim->SetBool("Blink", isOn);
}
