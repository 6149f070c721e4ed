// Whatever opens over a stage at the same time, the player can answer it and play on.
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
void Ask(const char* screen) {
    ScreenControl::Instance->ShowScreen(screen);
}
void Spin(const char* screen) {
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
         Ask("MultipleSkillsScreen");
     }},
    {"the heal stone",
     [] {
         Scenes::FindFirst<TotemHelpChose>()->SetUpTotemHelpChose();
         Ask("TotemHelpChose");
     }},
    {"the devil", [] { Ask("DevilScreen"); }},
    {"the video totem", [] { Ask("TotemWatchAdPopup"); }},
    {"the wheel", [] { Spin("SpinningWheelScreen"); }},
    {"its second spin", [] { Spin("AdSpinnerWheel"); }},
    {"the pause", [] { Scenes::FindFirst<MenuButton>()->OnPauseClick(); }},
    {"a partner's fall", [] { ReviveScreen::Instance->Open(); }},
};
}  // namespace

TEST_CASE("Any two screens can open in the same frame, and the fight goes on after both") {
    Room room;
    ScriptedPlayer hands;
    hands.play = [] {
        for (const char* button :
             {"TotemWatchAdPopup/Window/Close", "PauseScreen/Elements/Window/Buttons/GoOn"}) {
            std::string screen(button, std::string_view(button).find('/'));
            if (FrameNumber() % 20 == 0 && Scenes::Find(screen)->Get<CustomScreen>()->IsOpen())
                Input::PostTap(button);
        }
        return Vector3{};
    };
    auto isFree = [&] {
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
            int framesFree = 0;
            for (int frame = 0; frame < 60 * 40 && framesFree < 60; ++frame) {
                hands.AdvanceFrame();
                framesFree = isFree() ? framesFree + 1 : 0;
            }
            CHECK(framesFree == 60);
        }
    }
}
