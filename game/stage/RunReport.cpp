#include "game/stage/RunReport.h"

#include <optional>

#include "engine/Crypto.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Saves.h"
#include "engine/StartOver.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksCommonRequests.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/GamesparksLoad.h"
#include "game/backend/GamesparksShortCodes.h"
#include "game/backend/ReplayChoice.h"
#include "game/backend/Replies.h"
#include "game/items/ItemManager.h"
#include "game/stage/DeathScreen.h"
#include "game/stage/SceneControl.h"
#include "game/stage/VictoryScreen.h"

using GamesparksData::PlayerData;
using GamesparksData::UserData;

// The stored file: {player ID: {"Data": progress and loot of the last run, "Coins": unpaid coins of
// all runs, "Payments": {ID: a prize or price}, "Held": {ID: a price}, "Foreseen": the result if
// the game is closed now, "Open": the unfinished run}}. All changes within a frame are stored in
// one step.
static std::optional<Json> unsent;
static const bool reportsStartOver = AtStartOver([] { unsent.reset(); });

static std::string UnsentFile() {
    return DataFolder() + "/unsent-run.json";
}

static Json& MutableUnsent() {
    if (unsent) return (*unsent)[GamesparksData::PlayerID];
    unsent.emplace();
    try {
        LoadSave(UnsentFile(), [&](const Json& stored) { unsent = stored; });
    } catch (const FileError& error) {  // must not interrupt the end of a run
        LogError(error.what());
        SetAside(UnsentFile());
    }
    return (*unsent)[GamesparksData::PlayerID];
}

static const Json& Unsent() {
    return MutableUnsent();
}

static void Change(const char* key, const Json& value) {
    if (!IsSignedIn() || Unsent()[key] == value) return;
    Json& own = MutableUnsent();
    value.IsNull() ? own.Remove(key) : void(own[key] = value);
    SaveLater(UnsentFile(), *unsent);
}

static void ChangeEntry(const char* list, const std::string& id, const Json& value) {
    Json entries = Unsent()[list];
    value.IsNull() ? entries.Remove(id) : void(entries[id] = value);
    Change(list, entries.Size() > 0 ? entries : Json());
}

void RunReport::EndGameUpdateResponse(const BackendReply& reply) {
    if (IsError(reply, "End Game Update Response: ", LogLevel::Info)) return;
    int newestBefore = PlayerData.MapProgress.Chapter;
    UserData::Replace(ResponseOf(reply), GetRequired(reply.ScriptData, "CURRENCIES"));
    ItemManager::SyncWithProfile();
    if (VictoryScreen::Instance) VictoryScreen::Instance->FillBar();
    if (DeathScreen::Instance) DeathScreen::Instance->FillBar();
    // Selects the newest chapter if it follows the one just played. If this run has unlocked it,
    // the map flies there.
    if (PlayerData.MapProgress.Chapter != GameSettings::ChapterToPlayID + 1) return;
    GameSettings::ChapterToPlayID = PlayerData.MapProgress.Chapter;
    GameSettings::AutoCameraMoveOnPlanetMap =
        VictoryScreen::Instance && PlayerData.MapProgress.Chapter > newestBefore;
    ReplayChoice::Forget();
}

// The backend recognises a repeated report, as long as no new run has begun in between.
static void SendData(const Json& data) {
    auto onReply = [data](const BackendReply& reply) {
        // A report whose reply is late is sent again, so there can be more than one reply.
        bool isNews = !reply.HasErrors && Unsent()["Data"] == data;
        if (isNews) {
            Change("Data", {});
            GamesparksLoad::LoadRooms();
        }
        RunReport::EndGameUpdateResponse(reply);
        if (isNews) RunReport::OnRewardsReceived.Raise();
    };
    GamesparksManager::Instance.LogEventRequest(GamesparksShortCodes::S_DT_PLAYER_UPDATE_END_GAME,
                                                "DATA", data, onReply);
}

// ---- Prizes ----

Json RunReport::Prize(CurrencyType currency, int amount, const std::string& reason) {
    return {{"Currency", int(currency)}, {"Amount", amount}, {"Reason", reason}};
}
Json RunReport::Price(CurrencyType currency, int amount, const std::string& reason) {
    return {{"Currency", int(currency)}, {"Amount", amount}, {"Debit", reason}};
}
Json RunReport::Prize(const ScrollItem& blueprints) {
    return {{"Blueprints",
             {{"ID", blueprints.ID},
              {"Count", blueprints.count},
              {"ItemType", int(blueprints.itemEquipmentType)}}}};
}
Json RunReport::ChallengePrize(int id) {
    return {{"Challenge", id}};
}

static void PayOnce(const std::string& id, const Json& payment,
                    const RunReport::ResponseHandler& paid = UserData::CreditDebitCurrencyResponse);

// A held price is refunded. It may or may not have been debited yet, so it is debited now (the ID
// prevents a second debit) and then credited back.
static void Debit(const std::string& id, const Json& price,
                  const RunReport::ResponseHandler& paid) {
    auto currency = CurrencyType(price["Currency"].Int());
    int amount = price["Amount"].Int();
    std::string reason = price["Debit"].Text();
    auto onDebited = [=, isHeld = price.Has("IsHeld")](const BackendReply& reply) {
        bool lacksCurrency = reply.Errors.Has("CURRENCY_AMMOUNT_ERROR: ");
        if (!reply.HasErrors || lacksCurrency) ChangeEntry("Payments", id, {});
        paid(reply);
        if (isHeld && !reply.HasErrors)
            PayOnce(id + "/back", RunReport::Prize(currency, amount, reason + " REFUND"));
    };
    GamesparksCommonRequests::DebitCurrency(currency, amount, reason, onDebited, id);
}

// However often it is requested, the backend makes each payment only once.
static void RequestPayment(
    const std::string& id, const Json& payment,
    const RunReport::ResponseHandler& paid = UserData::CreditDebitCurrencyResponse) {
    if (payment.Has("Debit")) return Debit(id, payment, paid);
    auto forget = [id](RunReport::ResponseHandler then) {
        return [id, then = std::move(then)](const BackendReply& reply) {
            if (!reply.HasErrors) ChangeEntry("Payments", id, {});
            then(reply);
        };
    };
    if (payment.Has("Challenge"))
        return GamesparksManager::Instance.LogEventRequest(
            GamesparksShortCodes::S_DAILY_CHALLENGE_WON, GamesparksShortCodes::E_CHALLENGE_ID,
            payment["Challenge"].Int(), forget(UserData::DailyChallengeWonResponse));
    if (payment.Has("Blueprints")) {
        Json blueprints = payment["Blueprints"];
        blueprints["CREDIT_ID"] = id;
        return GamesparksManager::Instance.LogEventRequest("DT_ADD_SCROLLS", "SCROLL_JSON",
                                                           blueprints.Write(),
                                                           forget(ItemManager::AddScrollsResponse));
    }
    GamesparksCommonRequests::CreditCurrency(CurrencyType(payment["Currency"].Int()),
                                             payment["Amount"].Int(), payment["Reason"].Text(),
                                             forget(paid), id);
}

static void PayOnce(const std::string& id, const Json& payment,
                    const RunReport::ResponseHandler& paid) {
    ChangeEntry("Payments", id, payment);
    RequestPayment(id, payment, paid);
}

// ---- Results ----

void RunReport::SaveInterimResult(const Json& result) {
    Change("Foreseen", result);
}

void RunReport::SaveOpenRun(const Json& run) {
    Change("Open", run);
}
Json RunReport::LoadOpenRun() {
    bool isDecided = !IsSignedIn() || !Unsent()["Foreseen"].IsNull();
    return isDecided ? Json() : Unsent()["Open"];
}

// Stores what the backend still has to accept. All in one step: if the game is closed meanwhile,
// nothing is lost or counted twice.
static void StoreResult(const Json& result) {
    if (!IsSignedIn()) return;
    for (const char* past : {"Foreseen", "Open"}) Change(past, {});
    Change("Data", result["Data"]);
    RunReport::AddPendingCoins(int(result["Coins"].Int()));
    for (auto& [id, payment] : result["Payments"].Members()) ChangeEntry("Payments", id, payment);
}

void RunReport::Send(const Json& result) {
    StoreResult(result);
    SendData(result["Data"]);
    for (auto& [id, payment] : result["Payments"].Members()) RequestPayment(id, payment);
}

void RunReport::AddPendingCoins(int amount) {
    if (amount != 0) Change("Coins", Unsent()["Coins"].Int() + amount);
}

void RunReport::Pay(const Json& payment, const ResponseHandler& paid) {
    PayOnce(NewID(), payment, paid);
}

void RunReport::Pay(const Json& payment) {
    Pay(payment, UserData::CreditDebitCurrencyResponse);
}

std::string RunReport::Hold(CurrencyType currency, int amount, const std::string& reason) {
    std::string id = NewID();
    Json price = Price(currency, amount, reason);
    price["IsHeld"] = true;
    ChangeEntry("Held", id, price);
    return id;
}
void RunReport::Release(const std::string& id) {
    ChangeEntry("Held", id, {});
}

void RunReport::Refund(const std::string& id) {
    const Json price = Unsent()["Held"][id];
    if (price.IsNull()) return;
    Release(id);
    PayOnce(id, price);
}

void RunReport::CreditPendingCoins() {
    if (!GamesparksManager::CanSend()) return;
    int coins = int(Unsent()["Coins"].Int());
    Change("Coins", {});
    Pay(Prize(CurrencyType::Coins, coins, "LEVEL_END"));
}

void RunReport::ResendPending() {
    if (!GamesparksManager::CanSend()) return;
    bool isInMenu = SceneControl::CurrentScene == 0;
    if (Json foreseen = Unsent()["Foreseen"]; isInMenu && !foreseen.IsNull()) StoreResult(foreseen);
    if (const Json held = Unsent()["Held"]; isInMenu && !held.IsNull()) {
        for (auto& [id, price] : held.Members()) ChangeEntry("Payments", id, price);
        Change("Held", {});
    }
    if (Json data = Unsent()["Data"]; !data.IsNull()) SendData(data);
    const Json payments = Unsent()["Payments"];
    for (auto& [id, payment] : payments.Members())  // older versions stored only coins, as numbers
        RequestPayment(
            id, payment.IsMap() ? payment : Prize(CurrencyType::Coins, payment.Int(), "LEVEL_END"));
    if (Unsent()["Coins"].Int() > 0) CreditPendingCoins();
}
