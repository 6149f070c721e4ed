#include "game/progression/quests/DailyQuestPopupControl.h"

#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/CanvasMotion.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Rect.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/GamesparksManager.h"
#include "game/backend/GamesparksShortCodes.h"
#include "game/economy/rewards/RewardImageInstantiator.h"
#include "game/progression/quests/DailyQuestManager.h"
#include "game/progression/quests/DailyQuestProgressBar.h"
#include "game/progression/quests/DailyQuestUI.h"
#include "game/progression/quests/Quests.h"
#include "game/services/ExtensionMethods.h"
#include "game/services/LocalizationController.h"
#include "game/services/ScreenControl.h"
#include "game/services/Timer.h"

DESCRIBE(DailyQuestPopupControl, Component, _dailyQuestUI, _content, _resetText, locked,
         progressBar, flights, ProgressBarButton, QuestBarButton)

static constexpr float TileHeight = 110;

void DailyQuestPopupControl::OnCreate() {
    MonoAwakeSingleton::OnCreate();
    if (Instance != this) return;
    object->Get<CustomScreen>()->shown.Add(this, &DailyQuestPopupControl::Rise);
    TranslateOnLanguageChangeControl::OnLanguageChanged.Add(this,
                                                            &DailyQuestPopupControl::RefreshPopup);
}

void DailyQuestPopupControl::Rise() {
    CanvasMotion::RiseInTurn(*_content->object);
}

void DailyQuestPopupControl::OnFirstFrame() {
    RefreshPopup();
    StartRoutine(WatchForNewDay());
}

// The tiles are reused: when the order changes, each one gets another quest, and flies in from
// where that quest was.
void DailyQuestPopupControl::RefreshPopup() {
    std::vector<Quest*> quests = DailyQuestManager::Instance().GetSortedQuests();
    std::vector<Ref<Quest>> before;
    for (auto& tile : _dailyQuestUIs) before.push_back(tile->Quest);
    while (_dailyQuestUIs.size() > quests.size()) {
        _dailyQuestUIs.back()->object->Destroy();
        _dailyQuestUIs.pop_back();
    }
    while (_dailyQuestUIs.size() < quests.size())
        _dailyQuestUIs.push_back(Create(_dailyQuestUI, _content->object));
    _content->SetHeight(TileHeight * float(quests.size()));
    bool hasMoved = false;
    for (size_t place = 0; place < quests.size(); ++place) {
        DailyQuestUI& tile = *_dailyQuestUIs[place];
        tile.InitializeUI(*quests[place]);
        size_t previousPlace = size_t(std::ranges::find(before, quests[place]) - before.begin());
        if (previousPlace == place || previousPlace >= quests.size()) continue;
        CanvasMotion::FlyFrom(*tile.object, *_dailyQuestUIs[previousPlace]->object);
        hasMoved = true;
    }
    if (hasMoved) {
        StopRoutine(settling);
        settling = StartRoutine(Settle());
    }
    progressBar->CalculateTotalXpBasedOnProgress();
    auto text = LocalizationController::GetSingleText;
    locked->object->SetActive(quests.empty());
    locked->SetText(GamesparksData::PlayerData.Level < QuestGoal::FirstLevel
                        ? StringExtension::Replace(text("Unlock_At_Level"), "#NUMBER#",
                                                   Text(QuestGoal::FirstLevel))
                        : text("Connection_Lost"));
}

// Blocks touches briefly, so that a quick second tap doesn't hit a tile that has just moved in.
Routine DailyQuestPopupControl::Settle() {
    auto* list = _content->object->Get<CanvasGroup>();
    list->blocksTouches = false;
    co_await Seconds(0.4f);
    list->blocksTouches = true;
}

// UTC midnight, whatever the player's time zone. Quests and unclaimed rewards expire then.
static int SecondsUntilMidnight() {
    constexpr int day = 24 * 60 * 60;
    return day - int(GamesparksData::ServerTime / 1000 % day);
}

Routine DailyQuestPopupControl::WatchForNewDay() {
    int secondsLeft = SecondsUntilMidnight();
    while (true) {
        const auto& text = LocalizationController::GetSingleText;
        _resetText->SetText(
            Text(text("Time_Left"), text("Common_Colon"), " ", Timer(secondsLeft).LargestUnits()));
        co_await Seconds(1);
        int before = std::exchange(secondsLeft, SecondsUntilMidnight());
        if (secondsLeft > before)
            GamesparksManager::Instance.LogEventRequest(
                GamesparksShortCodes::S_GET_SERVER_TIME,
                GamesparksData::GameSettingsData::GetServerTimeResponse);
        if (DailyQuestManager::Instance().IsNewDay()) DailyQuestManager::Instance().Initialize();
    }
}

void DailyQuestPopupControl::SendXP(const SceneObject& place) {
    flights->StartFrom(place, "Star");
}

void DailyQuestPopupControl::ProgressBarButton() {
    progressBar->PrintData();
}
void DailyQuestPopupControl::QuestBarButton() {
    for (auto& tile : _dailyQuestUIs) tile->PrintData();
}
