#include "game/stage/RunReport.h"

#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Saves.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksCommonRequests.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/GamesparksShortCodes.h"

using GamesparksData::UserData;

static std::string FileOfUnsent() {
    return DataFolder() + "/unsent-run.json";
}

// {player: {"Data": of the last run, "Coins": of all}, ...}
static Json AllUnsent() {
    Json unsent;
    try {
        LoadSave(FileOfUnsent(), [&](const Json& stored) { unsent = stored; });
    } catch (const FileError& error) {  // no reason to stop the run that ends now
        LogError(error.what());
        SetAside(FileOfUnsent());
    }
    return unsent;
}
static Json Unsent(const char* key) {
    return AllUnsent()[GamesparksData::PlayerID][key];
}

static void Change(const char* key, const Json& value) {
    if (!IsSignedIn()) return;
    Json all = AllUnsent();
    Json& own = all[GamesparksData::PlayerID];
    if (own[key] == value) return;
    value.IsNull() ? own.Remove(key) : void(own[key] = value);
    WriteSave(FileOfUnsent(), all);
}

// The backend knows a report that comes twice, as long as no run has begun in between.
static void SendData(const Json& data) {
    GamesparksManager::Instance.LogEventRequest(GamesparksShortCodes::S_DT_PLAYER_UPDATE_END_GAME,
                                                "DATA", data, [](const BackendReply& reply) {
                                                    if (!reply.HasErrors) Change("Data", {});
                                                    UserData::EndGameUpdateResponse(reply);
                                                });
}

void RunReport::Send(Json data) {
    Change("Data", data);
    SendData(data);
}

void RunReport::KeepCoins(int amount) {
    if (amount != 0) Change("Coins", Unsent("Coins").Int() + amount);
}

// The backend pays as often as it is asked, so that only what never went out is kept.
void RunReport::PayCoins() {
    if (!GamesparksManager::CanSend()) return;
    int amount = Unsent("Coins").Int();
    Change("Coins", {});
    GamesparksCommonRequests::CreditCurrency(CurrencyType::Coins, amount, "LEVEL_END",
                                             UserData::CreditDebitCurrencyResponse);
}

void RunReport::SendAgain() {
    if (!GamesparksManager::CanSend()) return;
    if (Json data = Unsent("Data"); !data.IsNull()) SendData(data);
    if (Unsent("Coins").Int() > 0) PayCoins();
}
