#include "game/onboarding/SecondaryAttackGlowEffect.h"

#include "engine/Preferences.h"
#include "engine/SceneObject.h"
#include "game/combat/HealthUI.h"
#include "game/stage/TutorialInfoDescription.h"

DESCRIBE(SecondaryAttackGlowEffect, Component, GlowEffect)

void SecondaryAttackGlowEffect::OnFrame() {
    if (value > 2) return;
    value = Preferences::GetInt(TutorialInfoDescription::HeroTraitState);
    const HealthUI* bar = object->GetInParents<HealthUI>();
    GlowEffect->SetActive(bar && bar->BelongsToHero() && (value == 1 || value == 2));
}
