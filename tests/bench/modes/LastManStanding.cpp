#include "game/GameSettings.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/HealthUI.h"
#include "tests/bench/Modes.h"

// With the bot as partner; ./test bench rivals plays it with two players.
static Mode::Start Stand(int event) {
    return [=] {
        auto record = std::make_shared<GamesparksData::EventParameters>(
            GamesparksData::EventParametersGS.at(event));
        record->BuyIn.Amount = 0;
        GameSettings::CurrentEvent = record;
        GameSettings::CurrentEventID = event;
        GameSettings::SomePlayerAlreadyEnterRoom = false;
        HealthUI::SetBotUsername();
        SceneControl::Instance->PrepareRun({.levels = record->Levels,
                                            .frame = record->LevelFrameConfig,
                                            .poolTag = record->Pool,
                                            .levelUps = record->CharacterLevelUpParametersID});
        SceneControl::Instance->InstantiateCoopFake = true;
        SceneControl::Instance->LoadScene();
    };
}
static void Fight(ScriptedPlayer&, unsigned) {}
static void StandStill(ScriptedPlayer& hands, unsigned) {
    hands.standsStill = true;
}
static Mode last("last man standing", {Stand(3), Stand(4)}, Fight, StandStill);
