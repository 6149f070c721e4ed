// Several screens may open over a stage in the same frame. The player can answer all of them and
// play on.
#include <doctest/doctest.h>

#include "engine/Clock.h"
#include "game/combat/PlayerFlash.h"
#include "game/menu/MenuButton.h"
#include "game/services/ScreenControl.h"
#include "game/skills/ExperienceLevelController.h"
#include "game/skills/NewLevelUpScreenMultiple.h"
#include "game/skills/encounters/TotemHelpChose.h"
#include "game/stage/ReviveScreen.h"
#include "game/wheels/SpinnerWheel.h"
#include "game/wheels/SpinnerWheelScreen.h"
#include "tests/game/Room.h"
#include "tests/game/ScriptedPlayer.h"

namespace {
void OpenScreen(const char* screen) {
    ScreenControl::Instance->ShowScreen(screen);
}
void OpenWheel(const char* screen) {
    auto* wheel = Create(TemplateNamed<SpinnerWheel>("SharedSpinnerWheel"), Vector3{8.5f, 0, 7});
    SpinnerWheelRightShower::Show(screen, *wheel);
}

struct StageScreenCase {
    std::string name;
    void (*open)();
};
const StageScreenCase screens[] = {
    {"a level-up",
     [] {
         Player::Instance->Stats()->Level = 1;
         Player::Instance->XP = 0;
         ExperienceLevelController::Instance->AddExperience(100, false);
         ExperienceLevelController::Instance->LevelUpScreenInitialization();
     }},
    {"several skills",
     [] {
         NewLevelUpScreenMultiple::Instance->InitializeScreen();
         OpenScreen("MultipleSkillsScreen");
     }},
    {"the heal stone",
     [] {
         Scenes::FindFirst<TotemHelpChose>()->SetUpTotemHelpChose();
         OpenScreen("TotemHelpChose");
     }},
    {"the devil", [] { OpenScreen("DevilScreen"); }},
    {"the video totem", [] { OpenScreen("TotemWatchAdPopup"); }},
    {"the wheel", [] { OpenWheel("SpinningWheelScreen"); }},
    {"its second spin", [] { OpenWheel("AdSpinnerWheel"); }},
    {"the pause", [] { Scenes::FindFirst<MenuButton>()->OnPauseClick(); }},
    {"a partner's fall", [] { ReviveScreen::Instance->Open(); }},
};
}  // namespace

TEST_CASE("Any two screens can open in the same frame, and the fight goes on after both") {
    Room room;
    ScriptedPlayer scriptedPlayer;
    scriptedPlayer.play = [] {
        for (const char* button :
             {"TotemWatchAdPopup/Window/Close", "PauseScreen/Elements/Window/Buttons/GoOn"}) {
            std::string screen(button, std::string_view(button).find('/'));
            if (FrameNumber() % 20 == 0 && Scenes::Find(screen)->Get<CustomScreen>()->IsOpen())
                Input::PostTap(button);
        }
        return Vector3{};
    };
    auto isFightRunning = [&] {
        return !NewLevelUpScreenRegular::Instance->IsScreenActive &&
               !NewLevelUpScreenMultiple::Instance->IsScreenActive &&
               !Scenes::FindFirst<SpinnerWheel>() && !ScreenControl::Instance->HasOpenQuestion() &&
               !room.Stage().IsPaused() && TimeScale() == 1 && PlayerFlash::Enabled &&
               Scenes::Find("GameHUD")->Get<CustomScreen>()->IsScreenActive();
    };
    for (const StageScreenCase& first : screens) {
        for (const StageScreenCase& second : screens) {
            if (&first == &second) continue;
            CAPTURE(first.name);
            CAPTURE(second.name);
            first.open();
            second.open();
            int framesRunning = 0;
            for (int frame = 0; frame < 60 * 40 && framesRunning < 60; ++frame) {
                scriptedPlayer.AdvanceFrame();
                framesRunning = isFightRunning() ? framesRunning + 1 : 0;
            }
            CHECK(framesRunning == 60);
        }
    }
}
