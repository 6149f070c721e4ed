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

// {"Player": whose, "Data": of the last run, "Coins": of all}
static Json Unsent() {
    Json unsent;
    try {
        LoadSave(FileOfUnsent(), [&](const Json& stored) { unsent = stored; });
    } catch (const FileError& error) {  // no reason to stop the run that ends now
        LogError(error.what());
        SetAside(FileOfUnsent());
    }
    bool isOwn = unsent["Player"].Text() == GamesparksData::PlayerID;
    return isOwn ? unsent : Json{{"Player", GamesparksData::PlayerID}};
}

static void Change(const char* key, const Json& value) {
    if (!GamesparksAuthenticationManager::GamesparksInitialized) return;
    Json unsent = Unsent();
    if (unsent[key] == value) return;
    value.IsNull() ? unsent.Remove(key) : void(unsent[key] = value);
    WriteSave(FileOfUnsent(), unsent);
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

// The backend pays as often as it is asked, so that only what never went out is kept.
void RunReport::PayCoins(int amount) {
    if (!GamesparksManager::CanSend()) return Change("Coins", Unsent()["Coins"].Int() + amount);
    GamesparksCommonRequests::CreditCurrency(CurrencyType::Coins, amount, "LEVEL_END",
                                             UserData::CreditDebitCurrencyResponse);
}

void RunReport::SendAgain() {
    if (!GamesparksManager::CanSend()) return;
    const Json unsent = Unsent();
    if (unsent.Has("Data")) SendData(unsent["Data"]);
    if (!unsent.Has("Coins")) return;
    Change("Coins", {});
    PayCoins(unsent["Coins"].Int());
}
