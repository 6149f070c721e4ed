#include "game/stage/ModificatorHUD.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "game/services/LocalizationController.h"
#include "game/stage/ModificatorManager.h"

DESCRIBE(ModificatorHUD, Component, _modificatorIcon, _descriptionText, _animator)

void ModificatorHUD::OnCreate() {
    if (!Instance) Instance = this;
}

void ModificatorHUD::OnFirstFrame() {
    auto* manager = ModificatorManager::Instance.Get();
    bool hasOne = manager && manager->AddedModificator &&
                  ModificatorManager::HasModificator(*manager->AddedModificator);
    object->SetActive(hasOne);
    if (!hasOne) return;
    std::string name(NameOf(*manager->AddedModificator));
    _modificatorIcon->sprite = "Modificator" + name;
    _descriptionText->SetText(LocalizationController::GetSingleText("Modificator_" + name));
}

void ModificatorHUD::ActivateGlowModificatorImage() {
    _animator->SetTrigger("Activate");
}
