#include "engine/canvas/Label.h"
#include "game/CharacterInfoData.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/equipment/EquipmentScreen.h"
#include "game/items/ItemController.h"
#include "game/services/LocalizationController.h"
#include "game/skills/Talents.h"
#include "game/stage/DialogData.h"
#include "game/stage/PrefabManager.h"
#include "game/stage/SceneControl.h"
#include "tests/game/menu/Menu.h"

namespace {
class Heroes : public Menu {
public:
    static SceneObject& Page() { return *EquipmentScreen::Instance->object; }
    static void Open() {
        Tap("Navigation/Row/Equipment");
        AdvanceFrames(60);
        Tap("EquipmentScreen/Body/Stage/Heroes");
        AdvanceFrames(60);
    }
    static bool IsOpen() { return Page().FindChild("HeroChoice/Screen")->IsActive(); }
    static void Choose(const std::string& hero) {
        Tap(("EquipmentScreen/HeroChoice/Screen/Heroes/" + hero).c_str());
        AdvanceFrames(40);
        Tap("CharacterSelectPopup/Buttons/Choose");
        AdvanceFrames(40);
    }
    static std::string Name() {
        return Page().FindChild("HeroChoice/Screen/Name")->Get<Label>()->GetText();
    }
    static std::string Model() {
        return EquipmentScreen::Instance->itemController->object->Get<CharacterInfoHolder>()
            ->DialogInfo.CharacterName;
    }
};
}  // namespace

TEST_CASE_FIXTURE(Heroes, "The chosen hero is the one who enters the run, even after a restart") {
    CHECK(Model() == "Zid");
    Open();
    Choose("Derov");
    CHECK(Popup().empty());
    CHECK(Name() == "Derov");
    Restart();
    REQUIRE(ReachMenu());
    AdvanceFrames(40);
    CHECK(Model() == "Derov");
    CHECK(GameSettings::SelectedCharacterInfo->CharacterName == "Derov");
    CHECK(PrefabManager::Instance->FakePlayerResourceLocation == "DerovPuppet");  // for the partner
    PressPlay();
    AdvanceFrames(120);
    REQUIRE(Player::Instance);
    CHECK(Player::Instance->object->Get<CharacterInfoHolder>()->DialogInfo.CharacterName ==
          "Derov");
}

TEST_CASE_FIXTURE(Heroes, "Zid replaces a saved hero that no longer exists") {
    for (const char* remembered : {"Nobody", ""}) {
        Preferences::SetText("SelectedCharacter", remembered);
        PrefabManager::Instance->PlayerPrefab = {};
        SceneControl::Instance->LoadMenuScene();
        AdvanceFrames(40);
        CHECK(GameSettings::SelectedCharacterInfo->CharacterName == "Zid");
        CHECK(PrefabManager::Instance->PlayerPrefab);
    }
}

TEST_CASE_FIXTURE(Heroes, "Leaving the hero choice brings the equipment back") {
    SceneObject* heroPicture = Page().FindChild("Body/Stage/HeroPicture");
    Vector3 before = heroPicture->LocalPosition();
    auto isBack = [&] {
        AdvanceFrames(60);
        return !IsOpen() && Page().FindChild("Body")->IsActive() &&
               Distance(heroPicture->LocalPosition(), before) < 0.5f &&
               Page().FindChild("Body/Stage/HeroPicture") == heroPicture;
    };
    Open();
    CHECK(IsOpen());
    CHECK_FALSE(Page().FindChild("Body")->IsActive());
    Tap("EquipmentScreen/HeroChoice/Screen/Done");
    CHECK(isBack());
    Tap("EquipmentScreen/Body/Stage/Heroes");
    AdvanceFrames(5);  // the hero is still moving into place
    Tap("Navigation/Row/World");
    CHECK(isBack());
}

TEST_CASE_FIXTURE(Heroes, "Items and talents carry over to another hero, and count only once") {
    auto& talent = GamesparksData::PlayerData.AcquiredTalents.emplace_back();
    talent.TalentEnum = Enumerations::Talents::MaxHP;
    talent.Level = 3;
    talent.TalentID = 3;
    REQUIRE(MaxHPTalent().GetIncreaseValue() > 0);
    EquipmentScreen::Instance->UpdatePlayerParametersStats();
    auto health = [] {
        return EquipmentScreen::Instance->itemController->object->Get<PlayerParameters>()
            ->MaxHealth;
    };
    int before = health();
    Open();
    for (const char* hero : {"Derov", "Zid", "Zid"}) {
        Choose(hero);
        CHECK((health() == before) == (Model() == "Zid"));
    }
    LocalizationController::SetLanguage(LanguageCodes::DE);
    AdvanceFrames(5);
    CHECK(health() == before);
    LocalizationController::SetLanguage(LanguageCodes::EN);
}
