#include "game/stage/RunReport.h"

#include <optional>

#include "engine/Crypto.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Saves.h"
#include "engine/StartOver.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksCommonRequests.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/GamesparksLoad.h"
#include "game/backend/GamesparksShortCodes.h"

using GamesparksData::UserData;

// {player: {"Data": of the last run, "Coins": of all, "Payments": {id: coins that are asked for}}}.
// What the disk does not take is known for as long as the game runs.
static std::optional<Json> unsent;
static const bool reportsStartOver = AtStartOver([] { unsent.reset(); });

static std::string FileOfUnsent() {
    return DataFolder() + "/unsent-run.json";
}

static Json& Unsent() {
    if (unsent) return (*unsent)[GamesparksData::PlayerID];
    unsent.emplace();
    try {
        LoadSave(FileOfUnsent(), [&](const Json& stored) { unsent = stored; });
    } catch (const FileError& error) {  // no reason to stop the run that ends now
        LogError(error.what());
        SetAside(FileOfUnsent());
    }
    return (*unsent)[GamesparksData::PlayerID];
}

static void Change(const char* key, const Json& value) {
    if (!IsSignedIn()) return;
    Json& own = Unsent();
    if (own[key] == value) return;
    value.IsNull() ? own.Remove(key) : void(own[key] = value);
    WriteSave(FileOfUnsent(), *unsent);
}

// The backend knows a report that comes twice, as long as no run has begun in between.
static void SendData(const Json& data) {
    GamesparksManager::Instance.LogEventRequest(GamesparksShortCodes::S_DT_PLAYER_UPDATE_END_GAME,
                                                "DATA", data, [](const BackendReply& reply) {
                                                    if (!reply.HasErrors) {
                                                        Change("Data", {});
                                                        GamesparksLoad::LoadRooms();
                                                    }
                                                    UserData::EndGameUpdateResponse(reply);
                                                });
}

void RunReport::Send(Json data) {
    Change("Data", data);
    SendData(data);
}

void RunReport::KeepCoins(int amount) {
    if (amount != 0) Change("Coins", Unsent()["Coins"].Int() + amount);
}

// However often it is asked for, the backend makes each payment once.
static void AskFor(const std::string& id, int coins) {
    GamesparksCommonRequests::CreditCurrency(
        CurrencyType::Coins, coins, "LEVEL_END",
        [id](const BackendReply& reply) {
            if (!reply.HasErrors) {
                Json payments = Unsent()["Payments"];
                payments.Remove(id);
                Change("Payments", payments.Size() > 0 ? payments : Json());
            }
            UserData::CreditDebitCurrencyResponse(reply);
        },
        id);
}

void RunReport::PayCoins() {
    if (!GamesparksManager::CanSend()) return;
    std::string id = NewID();
    int coins = Unsent()["Coins"].Int();
    Json payments = Unsent()["Payments"];
    payments[id] = coins;
    Unsent().Remove("Coins");
    Change("Payments", payments);
    AskFor(id, coins);
}

void RunReport::SendAgain() {
    if (!GamesparksManager::CanSend()) return;
    if (Json data = Unsent()["Data"]; !data.IsNull()) SendData(data);
    const Json payments = Unsent()["Payments"];
    for (const JsonMember& payment : payments.Members()) AskFor(payment.key, payment.value.Int());
    if (Unsent()["Coins"].Int() > 0) PayCoins();
}
