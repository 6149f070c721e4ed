#include "game/progression/events/CheatsButtonsForAllEvents.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Label.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/progression/ChallengesPopup.h"
#include "game/progression/events/CustomEvent.h"
#include "game/services/InGameEvents.h"
#include "game/stage/SceneControl.h"

DESCRIBE(CheatsButtonsForAllEvents, Component, button, buttons, OnEventButtonClick,
         OnChallengeButtonClick)

using GamesparksData::DailyChallengesGS;

namespace {
struct ChallengeLaunch {
    const char* name;
    int challenge, sequence;  // where the rooms come from
    int settings;             // the challenge that provides the frame, pools and level-ups
    int started;              // the challenge that quests count
    int chapter;              // 0 keeps the last one
    bool setsWorld = true;    // false keeps the last run's music
};
}  // namespace

// Some of them use another challenge's settings on purpose.
static constexpr ChallengeLaunch ChallengeLaunches[] = {
    {"Tower defence 1", 1, 0, 1, 1, 100},      {"Tower defence 2", 1, 1, 1, 1, 100},
    {"Tower defence 3", 1, 2, 2, 2, 100},      {"Rocky party", 3, 0, 3, 3, 300},
    {"Hunter party", 3, 1, 3, 3, 300},         {"Hopper party", 3, 2, 3, 3, 300},
    {"Poskok party", 4, 0, 4, 4, 400},         {"Pepper party", 4, 1, 4, 4, 400},
    {"Ballder party", 4, 2, 4, 4, 400},        {"Sting party", 5, 0, 5, 5, 500},
    {"Rock'n Troll party", 5, 1, 5, 5, 500},   {"Bomber party", 5, 2, 5, 5, 500, false},
    {"Cart defence 1", 6, 0, 6, 6, 0},         {"Cart defence 2", 6, 1, 6, 6, 0},
    {"Cart defence 3", 6, 2, 6, 6, 0},         {"Jungle gauntlet", 2, 0, 2, 6, 0, false},
    {"Desert gauntlet", 2, 1, 2, 6, 0, false}, {"Snow gauntlet", 2, 2, 2, 6, 0, false},
};

static const std::vector<GamesparksData::LevelData>& RoomsOf(const ChallengeLaunch& launch) {
    return DailyChallengesGS.at(launch.challenge).LevelSequences.at(size_t(launch.sequence)).Levels;
}

void CheatsButtonsForAllEvents::OnFirstFrame() {
    if (!IsSignedIn()) return;
    for (auto& [id, event] : GamesparksData::EventParametersGS)
        if (event.NumberOfPlayers > 1)
            AddButton(event.Name, SceneControl::DoLevelsExist(event.Levels), "OnEventButtonClick",
                      id);
    int row = 0;
    for (const ChallengeLaunch& launch : ChallengeLaunches)
        AddButton(launch.name, SceneControl::DoLevelsExist(RoomsOf(launch)),
                  "OnChallengeButtonClick", row++);
}

void CheatsButtonsForAllEvents::AddButton(const std::string& name, bool isAvailable,
                                          const char* operation, int value) {
    SceneObject* added = Create(button, buttons.Get());
    added->FindChild("Text")->Get<Label>()->SetText(name);
    added->Get<Button>()->isInteractable = isAvailable;
    added->Get<Button>()->reactions = {{object, operation, value}};
}

void CheatsButtonsForAllEvents::OnEventButtonClick(int eventID) {
    GamesparksData::EventParameters event = GamesparksData::EventParametersGS.at(eventID);
    event.BuyIn.Amount = 0;
    CustomEvent::Begin(event);
}

void CheatsButtonsForAllEvents::OnChallengeButtonClick(int row) {
    const ChallengeLaunch& launch = ChallengeLaunches[row];
    std::string world = GameSettings::ActivePoolTag;
    ChallengesPopup::Begin(RoomsOf(launch), DailyChallengesGS.at(launch.settings));
    if (!launch.setsWorld) GameSettings::ActivePoolTag = world;
    if (launch.chapter > 0) GameSettings::ChapterToPlayID = launch.chapter;
    InGameEvents::ChallengeStarted(launch.started);
}
