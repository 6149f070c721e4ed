// The player's profile: loading it at startup, and queries about it.
#include <chrono>
#include <ctime>

#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "game/GameSettings.h"
#include "game/backend/FileEncryptor.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/GamesparksLoad.h"
#include "game/backend/GamesparksShortCodes.h"
#include "game/backend/InternetConnectionErrorPopup.h"
#include "game/backend/ReplayChoice.h"
#include "game/platform/AnalyticsManager.h"
#include "game/services/LocalizationController.h"

using Codes = GamesparksShortCodes;

// The player's local time, in milliseconds since 1970.
static std::string ClientTime() {
    using namespace std::chrono;
    auto now = system_clock::now();
    time_t seconds = system_clock::to_time_t(now);
    tm local{};
    localtime_r(&seconds, &local);
    int64_t fraction = duration_cast<milliseconds>(now.time_since_epoch()).count() % 1000;
    return std::to_string(timegm(&local) * 1000 + fraction);
}

void GamesparksLoad::LoadPlayer() {
    Request(Codes::S_DT_SAVE_LOAD_PLAYER, "CLIENT_TIME", ClientTime(),
            GamesparksData::UserData::SaveLoadPlayerResponse);
}

namespace GamesparksData {

// Keeps the gifts that the player has taken from the map while the backend was answering.
void UserData::Replace(const Json& profile, const Json& currencies) {
    std::vector<std::string> gifts = PlayerData.TakenMapRewards;
    PlayerData = {};
    ReadRecord(PlayerData, profile);
    std::vector<std::string>& known = PlayerData.TakenMapRewards;
    for (const std::string& gift : gifts)
        if (std::ranges::find(known, gift) == known.end()) known.push_back(gift);
    CopyCurrencies(currencies);
}

void UserData::CopyCurrencies(const Json& currencies) {
    int diamonds = GetRequired(currencies, "currency1").Int();
    PlayerData.Diamonds = diamonds - SpentAmountOfDiamonds;
    PlayerData.Coins = GetRequired(currencies, "currency2").Int();
    PlayerData.Energy = GetRequired(currencies, "currency3").Int();
    PlayerData.ReviveRunes = GetRequired(currencies, "currency4").Int();
    PlayerData.Tickets = GetRequired(currencies, "currency5").Int();
}

// The loadout stored on this device is newer than the backend's.
static void ApplyStoredLoadout() {
    std::string stored = FileEncryptor::GetString("EquippedItems");
    if (stored.empty()) return;
    try {
        Json list = Json::Parse(stored, "EquippedItems");
        if (!list.IsList()) return;
        PlayerData.Loadout.clear();
        for (const Json& localID : list.Items()) PlayerData.Loadout.push_back(localID.Text());
        GamesparksManager::Instance.LogEventRequest(Codes::S_DT_UPDATE_LOADOUT,
                                                    Codes::E_NEW_LOADOUT, stored);
    } catch (const JsonError& error) {
        LogWarning("The stored loadout is unreadable: ", error.what());
    }
}

void UserData::SaveLoadPlayerResponse(const BackendReply& reply) {
    auto* overlay = InternetConnectionErrorPopup::Instance.Get();
    if (reply.HasErrors) {
        if (overlay) overlay->ShowNotLoaded();
        GamesparksLoad::LoadPlayer();
        return LogError("SaveLoadPlayerResponse", reply.Errors.Write());
    }
    const Json& response = GetRequired(reply.ScriptData, "RESPONSE");
    if (PlayerID.empty()) {
        PlayerID = response["PLAYER_ID"].Text();
        LogInfo("PLAYER ID: ", PlayerID);
        AnalyticsManager::SetUserId(PlayerID);
    }
    ServerTime = GetRequired(response, "SERVER_TIME").Int64();
    SecondsPassedForEnergyTimer = response["SECONDS"].Int();
    SecondsPassedForTicketTimer = response["TICKET_TIMER"].Int();
    PlayerData = {};  // may belong to another player
    Replace(GetRequired(response, "PLAYER"), GetRequired(response, "CURRENCIES"));
    if (overlay && GamesparksManager::CanSend()) overlay->HidePopup();
    ApplyStoredLoadout();
    LocalizationController::LoadDataFromFile();
    GamesparksLoad::LoadTables();

    if (!Preferences::Has("TutorialCompletionToAF")) {
        AnalyticsManager::LogAttribution("af_tutorial_completion", Json::NewMap());
        Preferences::SetInt("TutorialCompletionToAF", 1);
    }
    GameSettings::ChapterToPlayID = ReplayChoice::Read(PlayerData.MapProgress.Chapter);
    if (!Preferences::Has("InstallVersion"))
        Preferences::SetText("InstallVersion", GameSettingsGS.LatestAppVersion);
    Preferences::SetInt("RateUsCounter", Preferences::GetInt("RateUsCounter") + 1);
}

int UserData::GetCurrencyAmount(Enumerations::CurrencyType currencyType) {
    switch (currencyType) {
        case CurrencyType::Diamond:
            return PlayerData.Diamonds;
        case CurrencyType::Coins:
            return PlayerData.Coins;
        case CurrencyType::Energy:
            return PlayerData.Energy;
        case CurrencyType::ReviveRune:
            return PlayerData.ReviveRunes;
        case CurrencyType::Ticket:
            return PlayerData.Tickets;
    }
    return -1;
}

int UserData::GetTopStage(int chapter) {
    auto& topStages = PlayerData.LevelProgress;
    auto found = std::ranges::find(topStages, chapter, &TopStageProgress::ChapterIndex);
    return found == topStages.end() ? 0 : found->Level;
}

// Returns 1 at the highest level.
float UserData::LevelFraction() const {
    auto& levels = UserLevelUpParametersGS;
    auto current = levels.find(Level), previous = levels.find(Level - 1);
    if (current == levels.end()) return 1;
    int from = previous == levels.end() ? 0 : previous->second.XpToNextLevel;
    int span = current->second.XpToNextLevel - from;
    return span > 0 ? Clamp01(float(CurrentXP - from) / float(span)) : 1;
}

int UserData::GetTotalPlaycount() {
    int total = 0;
    for (const auto& plays : PlayerData.PlaythroughData) total += plays.PlayCount;
    return total;
}

}  // namespace GamesparksData
