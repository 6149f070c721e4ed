#include <set>

#include "tests/ParallelRunner.h"
#include "tests/game/onboarding/IntoMenu.h"
#include "tests/game/onboarding/RestlessPlayer.h"

TEST_CASE("Nobody gets stuck in the first run, whatever they do") {
    ParallelRunner all;
    for (unsigned seed : {2, 8, 13, 22, 28, 49, 93, 130})  // seeds that once got stuck
        all.Add([seed] { return RestlessPlayer(seed).Play(); });
    CHECK(all.Run() == "");
}

TEST_CASE("The first run after boot camp is like any other") {
    std::multiset<std::string> present[2];
    for (bool isNewPlayer : {false, true}) {
        TestSession session(isNewPlayer);
        PlayIntoMenu();
        ScriptedPlayer player;
        while (!GameControl::Instance) player.AdvanceFrame();
        AdvanceFrames(60);
        for (const SceneObject* object : Scenes::AllObjects())
            if (object->IsAlive() && !object->Parent()) present[isNewPlayer].insert(object->name);
    }
    CHECK(present[false] == present[true]);
}

TEST_CASE("After a lost connection, boot camp can be skipped, but not left half done") {
    TestSession session(true);
    ScriptedPlayer player;
    while (Scenes::ActiveName() != "TutorialLevel_02" || IsStagePaused()) player.AdvanceFrame();
    session.backend->SetAvailable(false);
    AdvanceFrames(30);
    session.backend->SetAvailable(true);
    AdvanceFrames(30);
    const SceneObject& window = *Scenes::Find("PauseScreen")->FindChild("Elements/Window");
    CHECK(IsInteractable(*window.FindChild("SkipTutorialButton")));
    CHECK(window.FindChild("SkipTutorialButton")->IsActive());
    CHECK_FALSE(IsInteractable(*window.FindChild("Buttons/HomeButton")));
}

TEST_CASE("A player from before boot camp existed skips it and keeps their name") {
    TestSession session(true);
    StoreFinishedTutorial();
    PlayIntoMenu();
    GamesparksManager::Instance.LogEventRequest("CHECK_NAME_AVAILABILTY", "DATA",
                                                Json{{"Color", 3}, {"Name", "Zoe"}}, nullptr);
    AdvanceFrames(5);
    Preferences::RemoveAll();
    Preferences::Save();
    session.Restart();
    REQUIRE(Preferences::GetInt("TUTORIAL_FINISH_KEY") == 0);
    REQUIRE(session.ReachMenu());
    AdvanceFrames(5);
    CHECK_FALSE(TutorialManager::Instance);
    CHECK(GamesparksData::PlayerData.DisplayName == "Zoe");
}
