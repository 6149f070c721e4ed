#include "game/menu/CharacterSelectButton.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "game/GameSettings.h"
#include "game/menu/CharacterSelectPopup.h"
#include "game/services/PopupManager.h"

DESCRIBE(CharacterSelectButton, Component, edge, _iconImage, _nameText, SelectCharacter)
DESCRIBE(CharacterInfoPopup, Component, _nameText, _descriptionText, _secondaryAttackDescription,
         _characterIconImage, OnCharacterSelectButtonClick)

void CharacterSelectButton::Init(const CharacterInfoData& hero) {
    _characterInfo = hero;
    object->name = hero.CharacterName;
    _nameText->SetText(hero.CharacterName);
    _iconImage->texture = hero.CharacterSprite;
}

void CharacterSelectButton::OnFrame() {
    const auto& chosen = GameSettings::SelectedCharacterInfo;
    if (edge) edge->SetActive(chosen && chosen->CharacterName == _characterInfo.CharacterName);
}

void CharacterSelectButton::SelectCharacter() {
    PopupManager::Instance->ShowPopup("CharacterSelectPopup");
    CharacterInfoPopup::Instance->InitializePopup(_characterInfo);
}

void CharacterInfoPopup::OnCreate() {
    if (!Instance) Instance = this;
}

void CharacterInfoPopup::InitializePopup(const CharacterInfoData& hero) {
    _characterInfo = hero;
    _nameText->SetText(hero.CharacterName);
    _descriptionText->SetText(hero.Description());
    _secondaryAttackDescription->SetText(hero.SecondaryAttack());
    _characterIconImage->texture = hero.CharacterSprite;
}

void CharacterInfoPopup::OnCharacterSelectButtonClick() {
    if (CharacterSelectPopup::Instance && !_characterInfo.IsComingSoon())
        CharacterSelectPopup::Instance->ChangeCharacter(_characterInfo);
    PopupManager::Instance->HideAllPopups();
}
