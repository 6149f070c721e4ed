#include "game/progression/quests/DailyQuestManager.h"

#include <algorithm>

#include "engine/StartOver.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksCommonRequests.h"
#include "game/backend/GamesparksLoad.h"
#include "game/backend/GamesparksShortCodes.h"
#include "game/backend/Replies.h"
#include "game/progression/quests/DailyQuestPopupControl.h"
#include "game/progression/quests/QuestCatalogue.h"
#include "game/progression/quests/Quests.h"
#include "game/services/ExtensionMethods.h"
#include "game/services/PersistentCoroutineStarter.h"
#include "game/stage/Roster.h"
#include "game/stage/StagePause.h"

using Codes = GamesparksShortCodes;
using GamesparksData::PlayerData;

static const bool questsStartOver = AtStartOver([] { DailyQuestManager::Instance() = {}; });

bool DailyQuestManager::IsNewDay() const {
    return ExtensionMethods::UTCDay(GamesparksData::ServerTime) >
           ExtensionMethods::UTCDay(PlayerData.DailyQuestProgress.DailyQuestsStartedTime);
}

// The first quests are rolled only at the level that unlocks them, so that they suit what the
// player does by then.
void DailyQuestManager::Initialize() {
    if (!IsSignedIn() || PlayerData.Level < QuestGoal::FirstLevel) return;
    if (!IsNewDay()) {
        InitializeAllQuestLists();
        return UpdateQuests();
    }
    bool isFirst = PlayerData.DailyQuestProgress.DailyQuestsStartedTime == -1;
    const char* event = isFirst ? Codes::S_GENERATE_DAILY_QUESTS : Codes::S_RESET_DAILY_QUESTS;
    auto handler =
        GamesparksCommonRequests::BeginPurchase(event, [this](const BackendReply& reply) {
            ApplyProgress(reply, "Generate daily quest response error: ", [this] {
                InitializeAllQuestLists();
            });
        });
    if (handler) GamesparksManager::Instance.LogEventRequest(event, std::move(handler));
}

static void InitializeWhenLoaded(std::string_view table) {
    if (table == "DailyQuests") DailyQuestManager::Instance().Initialize();
}
static const bool isListening = (GamesparksLoad::OnTableLoaded.Add(InitializeWhenLoaded), true);

// Destroying the old quests also removes their listeners.
void DailyQuestManager::InitializeAllQuestLists() {
    quests.clear();
    for (auto& progress : PlayerData.DailyQuestProgress.DailyQuestStatus) {
        auto quest = CopyOf(GamesparksData::DailyQuestsGS, progress.ID);
        if (quest && quest->InitializeQuest(progress.DailyQuestStatus)) quests.push_back(quest);
    }
}

void DailyQuestManager::UpdateQuests() {
    for (auto& progress : PlayerData.DailyQuestProgress.DailyQuestStatus) {
        auto quest = std::ranges::find(quests, progress.ID, &Quest::ID);
        if (quest != quests.end()) (*quest)->UpdateFrom(progress);
    }
    if (DailyQuestPopupControl::Instance) DailyQuestPopupControl::Instance->RefreshPopup();
}

std::vector<Quest*> DailyQuestManager::GetSortedQuests() const {
    auto sortOrder = [](const Quest* quest) {
        if (quest->QuestStatus == DailyQuestStatus::QuestDone) return 0;
        return quest->QuestStatus == DailyQuestStatus::InProgress ? 1 : 2;
    };
    std::vector<Quest*> sorted;
    for (auto& quest : quests) sorted.push_back(quest.get());
    std::ranges::stable_sort(sorted, {}, sortOrder);
    return sorted;
}

void DailyQuestManager::MoveToEnd(const Quest& quest) {
    auto found = std::ranges::find(quests, quest.ID, &Quest::ID);
    if (found != quests.end()) std::rotate(found, found + 1, quests.end());
}

void DailyQuestManager::CountStep(int quest, int goal) {
    bool isFirst = unsentSteps.empty();
    ++unsentSteps[{quest, goal}];
    if (isFirst) PersistentCoroutineStarter::Instance->StartRoutine(SendSteps());
}

static bool IsFighting() {
    return Roster::Present && !Roster::Present->EnemyDictionary.IsEmpty() && !IsStagePaused();
}

// Waits until no fight is on, because the backend's disk writes could make the game stutter.
Routine DailyQuestManager::SendSteps() {
    co_await Until([] { return GamesparksManager::CanSend() && !IsFighting(); });
    for (auto [ids, amount] : std::exchange(unsentSteps, {}))
        GamesparksManager::Instance.LogEventRequest(
            Codes::S_UPDATE_DAILY_QUEST_PROGRESS, Codes::E_DATA,
            {{Codes::P_QUEST_ID, ids.first},
             {Codes::P_GOAL_ID, ids.second},
             {Codes::E_AMOUNT, amount}},
            [this](const BackendReply& reply) {
                ApplyProgress(reply, "Quest progress response: ");
            });
}

bool DailyQuestManager::SendRequest(const char* event, const char* key, int id,
                                    const char* errorPrefix, std::function<void()> onSuccess) {
    auto handler = GamesparksCommonRequests::BeginPurchase(
        Text(event, id),
        [=, this](const BackendReply& reply) { ApplyProgress(reply, errorPrefix, onSuccess); });
    if (!handler) return false;
    GamesparksManager::Instance.LogEventRequest(event, key, id, std::move(handler));
    return true;
}

void DailyQuestManager::ApplyProgress(const BackendReply& reply, const char* errorPrefix,
                                      const std::function<void()>& onSuccess) {
    if (!IsError(reply, errorPrefix)) {
        PlayerData.DailyQuestProgress =
            Read<GamesparksData::DailyQuestsProgressData>(ResponseOf(reply));
        if (onSuccess) onSuccess();
    }
    UpdateQuests();  // even after an error, because claims are shown before they are granted
}
