#include "game/GameSettings.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/HealthUI.h"
#include "tests/bench/Modes.h"

// Starts last man standing with the bot as partner; ./test bench rivals plays it with two players.
static Mode::Start StartEvent(int event) {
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
static void StandStill(ScriptedPlayer& player, unsigned) {
    player.standsStill = true;
}
static Mode last("last man standing", {StartEvent(3), StartEvent(4)}, Fight, StandStill);
