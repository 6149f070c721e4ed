#include "game/wheels/ModificatorPopUps.h"

#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/Scenes.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Rect.h"
#include "engine/sound/Sound.h"
#include "game/wheels/SpinnerParts.h"
#include "game/wheels/StageSpinnerWheel.h"

DESCRIBE(ModificatorPopUpSettings, void, ModificatorName, Modificator)
DESCRIBE(ModificatorFlashTextControl, Component, _textObj, _anim, StartWarpPortal, Deactivate)
DESCRIBE(ModificatorPopUpManager, Component, ModificatorFlashTextPrefab, _modificators,
         ModificatorPopUpPrefab, _anim, _parentForModificator, flash, lightning, ShowText,
         OnEventStartSound, DestroyModificator)

static SceneObject* FindSpawnPosition() {
    return Scenes::Find("ModificatorFlashTextPopUpSpawnPos");
}

void ModificatorFlashTextControl::OnFirstFrame() {
    object->SetPosition(FindSpawnPosition()->Position());
    _anim->SetTrigger("Activate");
}

void ModificatorFlashTextControl::SetText(const std::string& text) {
    _textObj->SetText(text);
}
void ModificatorFlashTextControl::StartWarpPortal() {
    MenuSpinnerWheelControler::Instance->InstantiatePortal();
}
void ModificatorFlashTextControl::Deactivate() {
    object->SetActive(false);
}

void ModificatorPopUpManager::OnCreate() {
    if (!Instance) Instance = this;
}

void ModificatorPopUpManager::OnFirstFrame() {
    _modificatorFlashTextSpawnPos = FindSpawnPosition();
}

const ModificatorPopUpSettings* ModificatorPopUpManager::Find(Modificators modificator) const {
    auto found =
        std::ranges::find(_modificators, modificator, &ModificatorPopUpSettings::Modificator);
    return found == _modificators.end() ? nullptr : &*found;
}

std::string ModificatorPopUpManager::GetModificatorName(Modificators modificator) const {
    const ModificatorPopUpSettings* settings = Find(modificator);
    return settings ? settings->ModificatorName : "";
}

void ModificatorPopUpManager::InstantiateModificatorPopUpPrefab(Modificators modificator) {
    object->SetPosition(_modificatorFlashTextSpawnPos->Position());
    const ModificatorPopUpSettings* settings = Find(modificator);
    if (!settings) {
        LogError("Modificator Popup Manager: Missing modificator ", NameOf(modificator));
        return MenuSpinnerWheelControler::Instance->InstantiatePortal();  // the run starts anyway
    }
    _doAnimOnce = true;
    ShowOnWheel(flash, *object);
    _lastInstantiatedModificatorSettings = settings;
    _modificatorToDestroy = Create(ModificatorPopUpPrefab, _parentForModificator->object);
    _modificatorToDestroy->sprite = Text("Modificator", NameOf(modificator));
}

void ModificatorPopUpManager::OnFrame() {
    if (std::exchange(_doAnimOnce, false)) _anim->SetTrigger("Do");
}

void ModificatorPopUpManager::ShowText() {
    if (!_lastInstantiatedModificatorSettings) return;
    ModificatorFlashTextPrefab->object->SetActive(true);
    ModificatorFlashTextPrefab->SetText(_lastInstantiatedModificatorSettings->ModificatorName);
    Sound::Play("SpiningText");
    ShowOnWheel(lightning, *_modificatorFlashTextSpawnPos);
}

void ModificatorPopUpManager::OnEventStartSound() {
    Sound::Play("SpinRewardPrefab");
}

void ModificatorPopUpManager::DestroyModificator() {
    if (_modificatorToDestroy) _modificatorToDestroy->object->Destroy();
}
