#include "engine/Input.h"
#include "engine/Preferences.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Label.h"
#include "game/combat/SpecialAttacks.h"
#include "game/onboarding/ClickCounter.h"
#include "game/onboarding/TutorialInfoScreen.h"
#include "game/stage/TutorialInfoDescription.h"
#include "tests/game/SignedInRoom.h"

namespace {
bool IsShown(const Component& component) {
    return component.object->Get<CanvasGroup>()->opacity > 0;
}

struct Fights : SignedInRoom {
    explicit Fights(int hintBefore = 0,
                    std::vector<Talents> talents = {Talents::SecondaryAttackPower})
        : SignedInRoom(
              std::vector<std::string>(5, "Jungle_Clearing"), "Hero", std::move(talents),
              [=] { Preferences::SetInt("HERO_TRAIT_TUT_INFO", hintBefore); }, 0) {
        Watch();
    }
    void Watch() {
        Hero().Stats()->CurrentHP = Hero().Stats()->MaxHealth = 1000000;
        AdvanceFrames(50);
        SceneObject* gauge = Scenes::Find("Gauge");
        isGaugeLit = gauge && gauge->FindChild("Hint")->IsActive();
        isHintShown = IsShown(*TutorialInfoDescription::Instance);
    }
    void EnterNextRoom(bool isFight = true) {
        Stage().KillAllEnemies();
        AdvanceFrames(30);
        wasHintShownAtEnd = IsShown(*TutorialInfoDescription::Instance);
        SceneControl::LevelsToLoad[size_t(SceneControl::CurrentScene)].EnemyConfiguration =
            isFight ? 0 : -1;
        SceneControl::Instance->LoadScene();
        Watch();
    }
    bool isHintShown = false, wasHintShownAtEnd = false, isGaugeLit = false;
};
}  // namespace

TEST_CASE("The first two fights of a run explain how to charge the special attack") {
    Fights run(2);  // an earlier run ended in its second fight
    CHECK((run.isHintShown && run.isGaugeLit));
    run.Hero().Stats()->CurrentDamage = 0;
    AdvanceFrames(41 * 60);    // a long first fight
    run.EnterNextRoom(false);  // a room without enemies doesn't count
    run.EnterNextRoom();
    CHECK((run.isHintShown && run.isGaugeLit && run.wasHintShownAtEnd));
    run.EnterNextRoom();
    CHECK_FALSE((run.isHintShown || run.isGaugeLit || run.wasHintShownAtEnd));
    CHECK(Preferences::GetInt("HERO_TRAIT_TUT_INFO") == 3);
}

TEST_CASE("Using the special attack ends its hints for good, however late that is") {
    for (int seconds : {0, 41}) {  // after 41 seconds the hint has disappeared by itself
        Fights run;
        auto levels = SceneControl::LevelsToLoad;
        SceneControl::LevelsToLoad.resize(1);  // as in a match, no later level would close it
        for (int frame = 0; frame < 41 * 60; ++frame) {
            run.Stage().GamePause = GamePause::YES;
            AdvanceFrame();
        }
        run.Stage().GamePause = GamePause::NO;
        CHECK(IsShown(*TutorialInfoDescription::Instance));
        run.Hero().Stats()->CurrentDamage = 0;  // or no enemy would be left to use it on
        AdvanceFrames(seconds * 60);
        CHECK(IsShown(*TutorialInfoDescription::Instance) == (seconds == 0));
        run.Hero().SpecialAttack->DoSpecialAttack = true;
        AdvanceFrames(30);
        CHECK_FALSE(IsShown(*TutorialInfoDescription::Instance));
        CHECK(Preferences::GetInt("HERO_TRAIT_TUT_INFO") == 3);
        SceneControl::LevelsToLoad = levels;
        run.EnterNextRoom();
        CHECK_FALSE((run.isHintShown || run.isGaugeLit));
    }
}

TEST_CASE("The special attack isn't explained to players who lack it or know it") {
    CHECK_FALSE(Fights(0, {}).isHintShown);
    CHECK_FALSE(Fights(3).isHintShown);
}

TEST_CASE("A hint disappears with the last enemy, and the next room's hint still appears") {
    Fights run(3);
    TutorialInfoDescription& box = *TutorialInfoDescription::Instance;
    for (int room = 0; room < 2; ++room) {
        box.ShowTutorialInfo("Beat them!", 1, TutorialDescriptionType::AllEnemiesDefeat);
        AdvanceFrames(30);
        CHECK(IsShown(box));
        run.EnterNextRoom();
        CHECK_FALSE(run.wasHintShownAtEnd);
        box.Disable();  // as each exit of the tutorial does
        AdvanceFrames(5);
    }
}

TEST_CASE("The heroes' talk waits until the stage runs, and ends with the room") {
    Fights run;
    TutorialInfoScreen& talk = *TutorialInfoScreen::Instance;
    run.Stage().GamePause = GamePause::YES;
    talk.WaitHorShowingText("Soup?");
    AdvanceFrames(30);
    CHECK_FALSE(IsShown(talk));
    run.Stage().GamePause = GamePause::NO;
    AdvanceFrames(30);
    CHECK(IsShown(talk));
    run.EnterNextRoom();
    CHECK_FALSE(IsShown(talk));
}

TEST_CASE(
    "Taps are counted across the tutorial's rooms, and only the first tutorial's count is kept") {
    StartOver();
    for (const char* key : {"ClickCount", "AverageScreenPositionX"}) Preferences::Remove(key);
    auto touch = [](Vector2 place, bool isDown) {
        Input::PostTouch(0, place, isDown);
        AdvanceFrames(2);
    };
    for (int taps : {1, 2}) {
        Scenes::NewObject("Counter")->Add<ClickCounter>();
        for (int tap = 0; tap < taps; ++tap) {
            touch({0, 0}, true);
            touch({0.6f, 0.2f}, true);
            Scenes::Load("GalleryRoom");
            touch({1, 1}, false);
        }
        touch({0.3f, 0.3f}, true);  // not released
        CHECK(ClickCounter::Instance->ClickCount() == taps);
        ClickCounter::Instance->SaveToPlayerPrefs();
        CHECK_FALSE(ClickCounter::Instance);
        touch({0.3f, 0.3f}, false);
        CHECK(Preferences::GetInt("ClickCount") == 1);
        CHECK(Preferences::GetFloat("AverageScreenPositionY") == 0.5f);
    }
    StartOver();
}
