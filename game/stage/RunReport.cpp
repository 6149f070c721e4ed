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

// {player: {"Data": of the last run, "Coins": of all, "Payments": {id: what is asked for}}}.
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

static Json PaymentOf(CurrencyType currency, int amount, const std::string& reason) {
    return {{"Currency", int(currency)}, {"Amount", amount}, {"Reason", reason}};
}

// However often it is asked for, the backend makes each payment once.
static void AskFor(const std::string& id, const Json& payment) {
    GamesparksCommonRequests::CreditCurrency(
        CurrencyType(payment["Currency"].Int()), payment["Amount"].Int(), payment["Reason"].Text(),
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

void RunReport::Pay(CurrencyType currency, int amount, const std::string& reason) {
    std::string id = NewID();
    Json payments = Unsent()["Payments"];
    payments[id] = PaymentOf(currency, amount, reason);
    Change("Payments", payments);
    AskFor(id, payments[id]);
}

void RunReport::PayCoins() {
    if (!GamesparksManager::CanSend()) return;
    int coins = Unsent()["Coins"].Int();
    Unsent().Remove("Coins");
    Pay(CurrencyType::Coins, coins, "LEVEL_END");
}

void RunReport::SendAgain() {
    if (!GamesparksManager::CanSend()) return;
    if (Json data = Unsent()["Data"]; !data.IsNull()) SendData(data);
    const Json payments = Unsent()["Payments"];
    for (auto& [id, payment] : payments.Members())  // older games kept only coins, as numbers
        AskFor(id, payment.IsMap() ? payment
                                   : PaymentOf(CurrencyType::Coins, payment.Int(), "LEVEL_END"));
    if (Unsent()["Coins"].Int() > 0) PayCoins();
}
