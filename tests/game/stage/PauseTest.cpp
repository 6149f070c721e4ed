#include <doctest/doctest.h>

#include "engine/animation/Animator.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Label.h"
#include "engine/navigation/Agent.h"
#include "game/combat/PlayerFlash.h"
#include "game/items/ItemManager.h"
#include "game/items/LootDisplay.h"
#include "game/services/ScreenControl.h"
#include "game/skills/EnumToSkillConverter.h"
#include "game/skills/ExperienceLevelController.h"
#include "game/skills/SkillControl.h"
#include "game/stage/AutoMoveDetect.h"
#include "tests/game/Fight.h"
#include "tests/game/StillBot.h"

namespace {
struct Pause : Fight {
    Pause() { Hero().InvincibilityStarActivated = true; }

    static void Tap(const char* path) {
        Input::PostTap(path);
        AdvanceFrames(3);
    }
    static void PressEscape() {
        Input::PostKey(Key::Escape, true);
        AdvanceFrame();
        Input::PostKey(Key::Escape, false);
        AdvanceFrame();
    }
    static float Opacity(const char* screen) {
        return Scenes::Find(screen)->Get<CanvasGroup>()->opacity;
    }
    // Checks that everything moves, and that the player can play and pause again.
    void CheckGameContinues() const {
        AdvanceFrames(30);
        CHECK_FALSE(Stage().IsPaused());
        CHECK_FALSE(Stage().PauseButtonClicked);
        CHECK(Opacity("PauseScreen") == 0);
        CHECK(Opacity("GameHUD") == 1);
        CHECK(PlayerFlash::Enabled);
        CHECK(Hero().Animator->speed == 1);
    }
};
}  // namespace

TEST_CASE_FIXTURE(Pause, "Only the player can end a pause") {
    Tap("GameHUD/PauseButton");
    CHECK(Stage().IsPaused());
    CHECK(Hero().Animator->speed == 0);
    AdvanceFrames(30);
    CHECK(Opacity("PauseScreen") == 1);
    Stage().GamePause = GamePause::NO;
    AdvanceFrame();
    CHECK(Stage().IsPaused());
    Tap("PauseScreen/Elements/Window/Buttons/GoOn");
    CheckGameContinues();
}

TEST_CASE_FIXTURE(Pause, "The game always resumes, whatever is pressed and however fast") {
    for (int wait : {0, 1, 5, 40}) {
        for (int i = 0; i < 6; ++i) {
            PressEscape();
            AdvanceFrames(wait);
        }
        CheckGameContinues();
    }
    // Two fingers at once, and every way back to the game.
    Input::PostTap("GameHUD/PauseButton");
    Input::PostTap("GameHUD/PauseButton");
    AdvanceFrames(3);
    Tap("PauseScreen/Elements/Window/Buttons/Settings");
    CHECK(Opacity("PauseSettings") == 1);
    PressEscape();
    CHECK(Opacity("PauseSettings") == 0);
    Tap("PauseScreen/Elements/Window/Buttons/HomeButton");
    PressEscape();
    CHECK(Stage().IsPaused());
    PressEscape();
    CheckGameContinues();
}

TEST_CASE_FIXTURE(Pause, "A level-up at the very moment of a pause replaces the pause screen") {
    ExperienceLevelController::Instance->AddExperience(100, false);
    PressEscape();
    ExperienceLevelController::Instance->LevelUpScreenInitialization();
    for (int i = 0; i < 600 && !NewLevelUpScreenRegular::Instance->CanClick; ++i) AdvanceFrame();
    Tap("LevelUpScreen/Cards/1");
    CheckGameContinues();
}

TEST_CASE_FIXTURE(Pause, "The game can be paused on the way out, until the screen darkens") {
    PreventLevelUps();
    for (EnemyBehavior* enemy : Enemies()) enemy->Stats()->CurrentHP = 0;
    AdvanceFrames(3);
    int level = SceneControl::CurrentScene;
    Hero().NavMesh->Warp(Scenes::FindFirst<AutoMoveDetect>()->object->Position());
    for (int i = 0; i < 300 && !Hero().TriggerAutoMoveCollider; ++i) AdvanceFrame();
    REQUIRE(Hero().TriggerAutoMoveCollider);
    PressEscape();
    AdvanceFrames(60);
    CHECK(SceneControl::CurrentScene == level);
    PressEscape();
    for (int i = 0; i < 600 && !SceneControl::Instance->IsScreenDarkening(); ++i) AdvanceFrame();
    REQUIRE(SceneControl::Instance->IsScreenDarkening());
    PressEscape();
    for (int i = 0; i < 600 && SceneControl::CurrentScene == level; ++i) AdvanceFrame();
    CHECK(SceneControl::CurrentScene == level + 1);
}

TEST_CASE_FIXTURE(Pause, "Whatever follows the hero's death waits for a pause to end") {
    Hero().InvincibilityStarActivated = false;
    Hero().Stats()->CurrentHP = 0;
    AdvanceFrame();
    PressEscape();
    AdvanceFrames(600);
    CHECK(Opacity("PauseScreen") == 1);
    CHECK(SceneControl::CurrentScene > 0);
    PressEscape();
    auto isOver = [] {
        return SceneControl::CurrentScene == 0 || ScreenControl::Instance->HasOpenQuestion();
    };
    for (int i = 0; i < 600 && !isOver(); ++i) AdvanceFrame();
    CHECK(isOver());
}

TEST_CASE_FIXTURE(Pause, "With a partner the fight goes on behind the pause screen") {
    BotPartner::Instance = Scenes::NewObject("Partner")->Add<StillBot>();
    Tap("GameHUD/PauseButton");
    AdvanceFrames(30);
    CHECK(Opacity("PauseScreen") == 1);
    CHECK_FALSE(Stage().IsPaused());
    CHECK(Hero().Animator->speed == 1);
    PressEscape();
    CheckGameContinues();
}

TEST_CASE_FIXTURE(Pause, "After a level-up that replaced the settings, a pause begins as usual") {
    BotPartner::Instance = Scenes::NewObject("Partner")->Add<StillBot>();
    Tap("GameHUD/PauseButton");
    Tap("PauseScreen/Elements/Window/Buttons/Settings");
    for (const char* screen : {"LevelUpScreen", "GameHUD"}) {
        ScreenControl::Instance->ShowScreen(screen);
        AdvanceFrames(30);
    }
    Tap("GameHUD/PauseButton");
    AdvanceFrames(30);
    CHECK(Opacity("PauseSettings") == 0);
    Tap("PauseScreen/Elements/Window/Buttons/GoOn");
    CheckGameContinues();
}

TEST_CASE_FIXTURE(Pause, "The pause screen shows the skills gained, and describes them") {
    using enum Skills;
    for (Skills skill : {FlameBullet, RateOfFireMajor, RateOfFireMajor})
        Hero().SkillControl->AddSkill(EnumToSkillConverter::ConvertEnumToSkill(&Hero(), skill));
    Tap("GameHUD/PauseButton");
    AdvanceFrames(30);
    std::vector<SceneObject*> slots = Scenes::Find("SkillGrid")->Children();
    CHECK(std::ranges::count_if(slots, &SceneObject::IsActive) == 3);
    Tap("SkillGrid/1");
    CHECK(Scenes::Find("Description")->Get<Label>()->GetText() == "Bullets set enemies on fire");

    PressEscape();
    AdvanceFrames(30);
    // With the best equipment, a run can bring 20 skills.
    for (int i = 3; i < 20; ++i) Hero().SkillControl->AddSkill(RateOfFireMajor);
    PressEscape();
    AdvanceFrames(30);
    CHECK(std::ranges::count_if(slots, &SceneObject::IsActive) == 20);
}

TEST_CASE_FIXTURE(Pause, "The pause screen shows the current loot each time it opens") {
    for (int count : {2, 3}) {
        auto blueprints = std::make_shared<ScrollItem>();
        blueprints->count = count;
        ItemManager::playthroughPickedUpLoot.push_back(blueprints);
    }
    for (int coins : {0, 50, 120}) {
        Stage().CoinsCollected = coins;
        PressEscape();
        AdvanceFrames(20);
        std::vector<LootUI*> found = Scenes::FindAll<LootUI>();
        REQUIRE(found.size() == (coins > 0 ? 2 : 1));
        CHECK(found.back()->valueText->GetText() == "x5");
        if (coins > 0) {
            CHECK(found[0]->valueText->GetText() == Text("x", coins));
            found[0]->object->GetInParents<LootDisplay>()->UpdateCoinAmountUI();  // after a video
            AdvanceFrames(20);
            CHECK(found[0]->valueText->GetText() == Text("x", 2 * coins));
        }
        PressEscape();
        AdvanceFrames(20);
    }
}

TEST_CASE_FIXTURE(Pause, "Leaving a run has to be confirmed, and leaves no pause behind") {
    Stage().CoinsCollected = 50;
    Tap("GameHUD/PauseButton");
    Tap("PauseScreen/Elements/Window/Buttons/HomeButton");
    CHECK(SceneControl::CurrentScene > 0);
    Tap("HomeScreenPopup/Window/Leave");
    AdvanceFrames(10);
    CHECK(Scenes::ActiveName() == "MenuScene");
    CHECK(PlayerFlash::Enabled);
    for (Animator* animator : Scenes::FindAll<Animator>()) CHECK(animator->speed > 0);
}
