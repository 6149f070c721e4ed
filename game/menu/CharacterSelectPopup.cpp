#include "game/menu/CharacterSelectPopup.h"

#include <algorithm>

#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Label.h"
#include "game/GameSettings.h"
#include "game/backend/PlayerPrefsManager.h"
#include "game/equipment/EquipmentScreen.h"
#include "game/items/ItemController.h"
#include "game/menu/CharacterSelectButton.h"
#include "game/menu/NavigationControl.h"
#include "game/services/LocalizationController.h"
#include "game/stage/PrefabManager.h"

DESCRIBE(CharacterSelectPopup, Component, _characterInfoList, _screen, _modelMovePoint, _container,
         portraitsPrefab, _nameText, _descriptionText, _characterButtonPrefab,
         _comingSoonCharacterButtonPrefab, OpenScreen, Button_Select)

static constexpr const char* DefaultHero = "Zid";

const std::vector<CharacterInfoData>& CharacterSelectPopup::Heroes() {
    return Original(TemplateNamed("HeroChoice"))->Get<CharacterSelectPopup>()->_characterInfoList;
}

void CharacterSelectPopup::CheckContent(ContentReport& report) const {
    report.Check(
        std::ranges::count(_characterInfoList, DefaultHero, &CharacterInfoData::CharacterName) == 1,
        Text("needs ", DefaultHero, " among its heroes"));
}

void CharacterSelectPopup::OnEnable() {
    TranslateOnLanguageChangeControl::OnLanguageChanged.Add(
        this, &CharacterSelectPopup::SelectDefaultCharacter);
}
void CharacterSelectPopup::OnDisable() {
    TranslateOnLanguageChangeControl::OnLanguageChanged.Remove(
        this, &CharacterSelectPopup::SelectDefaultCharacter);
}

void CharacterSelectPopup::OnFirstFrame() {
    if (NavigationControl::Instance)
        NavigationControl::Instance->OnActiveScreenChange.Add(this,
                                                              &CharacterSelectPopup::Button_Select);
    SelectDefaultCharacter();
}

// Returns the default hero if the stored one doesn't exist, or isn't available yet.
static const CharacterInfoData& StoredHero() {
    const auto& heroes = CharacterSelectPopup::Heroes();
    auto find = [&](const std::string& name) {
        return std::ranges::find(heroes, name, &CharacterInfoData::CharacterName);
    };
    auto hero = find(PlayerPrefsManager::Instance.GetSelectedCharacter());
    return hero == heroes.end() || hero->IsComingSoon() ? *find(DefaultHero) : *hero;
}

static void PlayAs(const CharacterInfoData& hero) {
    GameSettings::SelectedCharacterInfo = std::make_shared<const CharacterInfoData>(hero);
    if (PrefabManager* registry = PrefabManager::Instance.Get()) {
        registry->PlayerPrefab = hero.PlayerPrefab;
        registry->FakePlayerResourceLocation = hero.FakePlayerResourceLocation;
        registry->RealPlayerResourceLocation = hero.RealPlayerResourceLocation;
    }
    PlayerPrefsManager::Instance.SaveSelectedCharacter(hero.CharacterName);
}

void CharacterSelectPopup::PlayAsStoredHero() {
    PlayAs(StoredHero());
}

void CharacterSelectPopup::SelectDefaultCharacter() {
    ChangeCharacter(StoredHero());
}

void CharacterSelectPopup::ChangeCharacter(const CharacterInfoData& hero) {
    PlayAs(hero);
    _nameText->SetText(hero.CharacterName);
    _descriptionText->SetText(hero.Description());
    ShowModel(hero);
}

// Replaces the previous model.
void CharacterSelectPopup::ShowModel(const CharacterInfoData& hero) {
    EquipmentScreen* page = EquipmentScreen::Instance.Get();
    if (!page || !page->itemController) return;
    SceneObject* former = page->itemController->object;
    SceneObject* model = Create(hero.EquipmentPrefab, former->Parent());
    former->Destroy();
    page->ChangeHero(*model->Get<ItemController>());
}

// Moves the hero's image to the point, both on the screen and in the drawing order.
static void MoveModelTo(SceneObject& point) {
    EquipmentScreen& page = *EquipmentScreen::Instance;
    SceneObject& parent = *point.Parent();
    page.ModelTrackPoint->SetParent(&parent);
    auto found = std::ranges::find(parent.Children(), &point);
    page.ModelTrackPoint->SetChildIndex(int(found - parent.Children().begin()) + 1);
    page.MoveCharacterModel(point);
}

void CharacterSelectPopup::OpenScreen() {
    for (SceneObject* button : std::vector(_container->Children())) button->Destroy();
    for (const CharacterInfoData& hero : _characterInfoList) {
        const auto& card =
            hero.IsComingSoon() ? _comingSoonCharacterButtonPrefab : _characterButtonPrefab;
        CharacterSelectButton* button = Create(card, _container.Get());
        if (!hero.IsComingSoon()) button->Init(hero);
    }
    if (!portraits) portraits = Create(portraitsPrefab);
    _screen->SetActive(true);
    EquipmentScreen::Instance->EquipmentScreenScreen->SetActive(false);
    MoveModelTo(*_modelMovePoint);
}

void CharacterSelectPopup::Button_Select() {
    if (!_screen->IsActiveSelf()) return;
    EquipmentScreen& page = *EquipmentScreen::Instance;
    MoveModelTo(*page.ModelScreenPoint);
    page.EquipmentScreenScreen->SetActive(true);
    _screen->SetActive(false);
    portraits->Destroy();
}
