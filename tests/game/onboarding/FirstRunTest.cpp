#include <doctest/doctest.h>

#include "engine/Preferences.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/TextField.h"
#include "game/combat/DamageControl.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/HealthUI.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/PlayerParameters.h"
#include "game/economy/pickups/Heart.h"
#include "game/menu/ChangeNamePopup.h"
#include "game/onboarding/FakeCoop.h"
#include "game/onboarding/Mentor.h"
#include "game/onboarding/TutorialResources.h"
#include "game/services/LocalizationController.h"
#include "game/skills/SkillControl.h"
#include "tests/game/onboarding/IntoMenu.h"

TEST_CASE("A new player gets through boot camp into the menu, however badly they play") {
    TestSession session(true);
    PlayIntoMenu({}, [] {
        Player* hero = Player::Instance.Get();
        if (!hero) return;
        REQUIRE_FALSE(hero->PlayerDied);
        // Hits the hero after every frame. The tutorial has to keep the hero alive.
        hero->Stats()->DamageControl->AddDamage(std::make_shared<RangedDamage>(60, nullptr),
                                                nullptr);
    });
    CHECK(Preferences::GetInt("TUTORIAL_FINISH_KEY") == 1);
    CHECK(Preferences::Has("PlayerHit"));
    CHECK(Preferences::GetInt("ClickCount") > 0);
    CHECK(GamesparksData::PlayerData.DisplayName.starts_with("Guest"));
    CHECK(GamesparksData::PlayerData.Coins == 100);  // as boot camp's victory screen has shown
}

TEST_CASE("Skipping boot camp leads to the same menu, and boot camp never returns") {
    TestSession session(true);
    PlayIntoMenu({}, [] {
        if (TutorialManager::Instance->ActiveScene != 3 || FrameNumber() % 20 != 0) return;
        bool isPaused = Scenes::Find("SkipTutorialButton") != nullptr;
        Input::PostTap(isPaused ? "PauseScreen/Elements/Window/SkipTutorialButton"
                                : "GameHUD/PauseButton");
    });
    CHECK_FALSE(Preferences::Has("PlayerHit"));  // boot camp was never finished
    session.Restart();
    REQUIRE(session.ReachMenu());
    AdvanceFrames(3);
    CHECK_FALSE(TutorialManager::Instance);
}

TEST_CASE("Restarting boot camp keeps the name that the player had chosen") {
    TestSession session(true);
    auto nameField = [] {
        ScriptedPlayer player;
        for (int frame = 0; !TutorialManager::Instance || !ChangeNamePopup::Instance; ++frame) {
            REQUIRE(frame < 60 * 60);
            player.AdvanceFrame();
        }
        AdvanceFrames(2);
        return ChangeNamePopup::Instance->object->GetInChildren<TextField>(true);
    };
    nameField()->SetText("Ann");
    ChangeNamePopup::Instance->OnApplyButtonClickTutorial();
    AdvanceFrame();
    session.Restart();
    CHECK(nameField()->GetText() == "Ann");
}

namespace {
// The speaker of a line, and what the screen showed at that moment.
struct Words {
    std::string speaker;
    bool isFighting = false, pointsAtBar = false, showsHearts = false;
};

class Listener {
public:
    void Watch() {
        auto* screen = Scenes::FindFirst<TutorialResources>();
        if (!screen || screen->TutorialDescriptionCanvasGroup->opacity == 0) return;
        Words words;
        for (auto& face : {screen->MentorImage, screen->FakeCoopImage})
            if (face->opacity > 0) words.speaker += face->object->Get<Image>()->texture;
        words.isFighting = !GameControl::Instance->EnemyDictionary.IsEmpty();
        words.showsHearts = Scenes::FindFirst<Heart>();
        words.pointsAtBar =
            screen->ExpBarCanvasGroup->opacity > 0 && screen->ExpBarArrow->IsActive();
        said.try_emplace(screen->TextComponent->GetText(), words);
    }
    const Words& operator[](const char* key) const {
        return said.at(LocalizationController::GetSingleText(key));
    }

private:
    std::map<std::string, Words> said;
};
}  // namespace

static void ChooseDerov() {
    SceneObject *heroes = Scenes::Find("CharacterSelect"),
                *name = Scenes::Find("ChangeNamePopupTutorial");
    if (heroes && heroes->Get<CustomScreen>()->IsOpen() && FrameNumber() % 20 == 19) {
        CHECK_FALSE(Player::Instance->object->IsActive());
        Input::PostTap("CharacterSelect/Derov");  // the scripted player then taps Zid, too late
    }
    if (name && name->Get<CustomScreen>()->IsOpen() &&
        name->FindChild("Window/Name")->Get<TextField>()->GetText().empty())
        Input::PostText("Ann");  // without tapping the field first
}

TEST_CASE("Boot camp resumes in the room where the game was closed, as the hero had entered it") {
    TestSession session(true);
    ScriptedPlayer player;
    player.play = [] { return ChooseDerov(), std::nullopt; };
    auto describeHero = [] {
        const Player& hero = *Player::Instance;
        std::string skills;
        for (auto& skill : hero.SkillControl->GetAllSkills())
            skills += Text(" ", int(skill->SkillEnum));
        return Text(Scenes::ActiveName(), " ", hero.object->name, " ", hero.Stats()->Level, " ",
                    hero.XP, " ", hero.Stats()->MaxHealth, " ", hero.Stats()->CurrentHP, " ",
                    hero.Stats()->MovementSpeed, " ", GameControl::Instance->CoinsCollected, " ",
                    Scenes::FindFirst<HealthUI>()->GetNameText()->GetText(), skills);
    };
    std::string room, before, roomsEntered;
    int framesHere = 0;
    PlayIntoMenu(player, [&] {
        framesHere = std::exchange(room, Scenes::ActiveName()) == room ? framesHere + 1 : 0;
        if (framesHere != 5 || !room.starts_with("TutorialLevel_0")) return;
        bool isBack = roomsEntered.ends_with(room.back());
        roomsEntered += room.back();
        if (isBack) CHECK(describeHero() == before);
        if (isBack || room.back() == '1') return;
        before = describeHero();
        session.Restart();
    });
    CHECK(roomsEntered == "12233445566");
}

TEST_CASE("Closing the game during a boot camp cinematic resumes in the room after it") {
    TestSession session(true);
    bool isClosed = false;
    std::string next;
    PlayIntoMenu({}, [&] {
        const std::string& room = Scenes::ActiveName();
        if (room.starts_with("Cinematic") && !std::exchange(isClosed, true))
            session.Restart();
        else if (isClosed && next.empty() && TutorialManager::Instance->ActiveScene > 0 &&
                 room != "Start" && room != "MenuScene")
            next = room;
    });
    CHECK(next == "TutorialLevel_06");
}

TEST_CASE("Boot camp restarts from the beginning if its saved progress is invalid") {
    for (const char* stored :
         {"", "nonsense", "{}", "[]", R"({"Room": "TutorialLevel_99", "Health": 600})",
          R"({"Room": "Cinematic_PrivateChoppy", "Health": 600})",
          R"({"Room": "TutorialLevel_03", "Health": -5})",
          R"({"Room": "TutorialLevel_03", "Health": 600, "Level": 100000000})",
          R"({"Room": "TutorialLevel_03", "Health": 600, "Skills": ["Flying"]})"}) {
        CAPTURE(stored);
        TestSession session(true);
        Preferences::SetText("TutorialProgress", stored);
        ScriptedPlayer player;
        for (int frame = 0; !Scenes::ActiveName().starts_with("TutorialLevel"); ++frame) {
            REQUIRE(frame < 60 * 60);
            player.AdvanceFrame();
        }
        CHECK(Scenes::ActiveName() == "TutorialLevel_01");
        CHECK(TutorialManager::Instance->PauseGateAtBeginning);
    }
}

TEST_CASE("A player who chose Derov meets Zid in every room, and gets each hint when it helps") {
    TestSession session(true);
    Preferences::SetInt("PlayerHit", 7);
    ScriptedPlayer player;
    player.play = [] { return ChooseDerov(), std::nullopt; };
    Listener words;
    std::map<int, int> hearts;      // guaranteed drops in each room
    std::map<bool, bool> canPause;  // before and after the end of the first fight
    int hintFrames = 0;             // in which the first fight shows what opens the gate
    bool showsBossCoins = false;    // or the victory screen would show more than the player saw
    PlayIntoMenu(player, [&] {
        words.Watch();
        const TutorialManager& tutorial = *TutorialManager::Instance;
        if (tutorial.PauseGateAtBeginning || tutorial.IsTutorialFinish) return;
        const GameControl& stage = *GameControl::Instance;
        for (const Component* other : {static_cast<Component*>(Mentor::Instance.Get()),
                                       static_cast<Component*>(tutorial.Partner.Get())})
            if (other) REQUIRE(other->object->FindChild("Head/Zid")->IsActive());
        int guaranteedHearts = 0;
        for (auto& [object, enemy] : stage.EnemyDictionary)
            guaranteedHearts += enemy->Stats()->HeartDropChance == 100;
        hearts[tutorial.ActiveScene] = std::max(hearts[tutorial.ActiveScene], guaranteedHearts);
        if (tutorial.ActiveScene == 1) {
            CHECK(Player::Instance->Stats()->MovementSpeed == 1.5f);
            CHECK(Player::Instance->SkillControl->GetAllSkills().size() == 1);
        } else if (tutorial.ActiveScene == 2) {
            CHECK(Scenes::FindFirst<HealthUI>()->GetNameText()->GetText() == "Ann");
            canPause[stage.EndStageFlag] =
                Scenes::Find("PauseButton")->GetInChildren<Image>()->IsEnabled();
            auto& hint = *TutorialInfoDescription::Instance;
            hintFrames += hint.object->Get<CanvasGroup>()->opacity == 1;
        } else if (auto* screen = Scenes::FindFirst<TutorialResources>()) {
            CHECK(screen->JoystickInfoDescription->opacity == 0);
            if (tutorial.ActiveScene == 7) showsBossCoins = screen->CoinCanvasGroup->opacity == 1;
        }
    });
    CHECK(canPause == std::map<bool, bool>{{false, false}, {true, true}});
    CHECK(hintFrames > 60);
    CHECK(showsBossCoins);
    CHECK(hearts[3] >= 2);
    CHECK(hearts[5] >= 2);
    CHECK(words["Tutorial_Hello"].speaker == "PortraitZid");
    CHECK(words["Tutorial_Canteen"].speaker == "PortraitDerov");
    CHECK(words["Tutorial_Hearts"].speaker == "");
    CHECK(words["Tutorial_Hearts"].showsHearts);
    CHECK(words["Tutorial_Shoot"].isFighting);
    CHECK(words["Tutorial_Experience"].pointsAtBar);
    CHECK(words["Tutorial_Ring"].isFighting);
    CHECK_FALSE(words["Tutorial_Wheel"].isFighting);

    CHECK(GamesparksData::PlayerData.DisplayName == "Ann");
    CHECK(Preferences::GetText("SelectedCharacter") == "Derov");
    CHECK(Preferences::GetInt("PlayerHit") == 7);  // only the first time counts
    CHECK(session.log.Has("onboarding_room_0_win"));
    CHECK(session.log.Has("onboarding_room_5_win"));
    CHECK_FALSE(session.log.Has("onboarding_room_6_win"));
}
