#include "game/bosses/core/BossEndEffects.h"

#include "game/level/CoinFountain.h"
#include "game/stage/Fireworks.h"
#include "game/stage/FlashTexts.h"

DESCRIBE(BossStageEndAnimationEffects, Component, AnimationEvent_ActivateFlashText,
         AnimationEvent_StartCoinFountain, AnimationEvent_ActivateFireworks)

void BossStageEndAnimationEffects::AnimationEvent_ActivateFlashText() {
    if (FlashTextControl::Instance) FlashTextControl::Instance->Activate();
}

void BossStageEndAnimationEffects::AnimationEvent_StartCoinFountain() {
    if (CoinFountain::Instance) CoinFountain::Instance->ActivateEffect(object->Position());
}

void BossStageEndAnimationEffects::AnimationEvent_ActivateFireworks() {
    if (FireworksController::Instance) FireworksController::Instance->Activate();
}
