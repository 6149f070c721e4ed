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

// {player: {"Data": of the last run, "Coins": of all, "Payments": {id: what is asked for},
// "Foreseen": a result, "Open": a run}}. What the disk does not take is known for as long as the
// game runs.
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

void RunReport::EndGameUpdateResponse(const BackendReply& reply) {
    if (IsError(reply, "End Game Update Response: ", LogLevel::Info)) return;
    int newestBefore = PlayerData.MapProgress.Chapter;
    UserData::Replace(ResponseOf(reply), Need(reply.ScriptData, "CURRENCIES"));
    ItemManager::TakeNewItems();
    if (VictoryScreen::Instance) VictoryScreen::Instance->FillBar();
    if (DeathScreen::Instance) DeathScreen::Instance->FillBar();
    // Whoever has opened the next chapter plays it next, and flies there from the run's result.
    if (PlayerData.MapProgress.Chapter != GameSettings::ChapterToPlayID + 1) return;
    GameSettings::ChapterToPlayID = PlayerData.MapProgress.Chapter;
    GameSettings::AutoCameraMoveOnPlanetMap =
        VictoryScreen::Instance && PlayerData.MapProgress.Chapter > newestBefore;
    ReplayChoice::Forget();
}

// The backend knows a report that comes twice, as long as no run has begun in between.
static void SendData(const Json& data) {
    GamesparksManager::Instance.LogEventRequest(GamesparksShortCodes::S_DT_PLAYER_UPDATE_END_GAME,
                                                "DATA", data, [](const BackendReply& reply) {
                                                    if (!reply.HasErrors) {
                                                        Change("Data", {});
                                                        GamesparksLoad::LoadRooms();
                                                    }
                                                    RunReport::EndGameUpdateResponse(reply);
                                                    if (!reply.HasErrors)
                                                        RunReport::OnTaken.Raise();
                                                });
}

// ---- Prizes ----

Json RunReport::Prize(CurrencyType currency, int amount, const std::string& reason) {
    return {{"Currency", int(currency)}, {"Amount", amount}, {"Reason", reason}};
}
Json RunReport::Prize(const ScrollItem& blueprints) {
    return {{"Blueprints",
             {{"ID", blueprints.ID},
              {"Count", blueprints.count},
              {"ItemType", int(blueprints.itemEquipmentType)}}}};
}
Json RunReport::WonChallenge(int id) {
    return {{"Challenge", id}};
}

static void Forget(const std::string& id) {
    Json payments = Unsent()["Payments"];
    payments.Remove(id);
    Change("Payments", payments.Size() > 0 ? payments : Json());
}

// However often it is asked for, the backend makes each payment once.
static void AskFor(const std::string& id, const Json& payment) {
    auto forget = [id](GamesparksManager::ResponseHandler then) {
        return [id, then = std::move(then)](const BackendReply& reply) {
            if (!reply.HasErrors) Forget(id);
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
                                             forget(UserData::CreditDebitCurrencyResponse), id);
}

// ---- Results ----

void RunReport::Foresee(const Json& result) {
    Change("Foreseen", result);
}

void RunReport::KeepOpen(const Json& run) {
    Change("Open", run);
}
Json RunReport::Open() {
    bool isDecided = !IsSignedIn() || !Unsent()["Foreseen"].IsNull();
    return isDecided ? Json() : Unsent()["Open"];
}

// All in one step: whatever ends the game meanwhile, nothing is there twice, and nothing is gone.
static void Take(const Json& result) {
    if (!IsSignedIn()) return;
    Json& own = Unsent();
    for (const char* past : {"Foreseen", "Open"}) own.Remove(past);
    own["Data"] = result["Data"];
    own["Coins"] = own["Coins"].Int() + result["Coins"].Int();
    for (auto& [id, payment] : result["Payments"].Members()) own["Payments"][id] = payment;
    WriteSave(FileOfUnsent(), *unsent);
}

void RunReport::Send(const Json& result) {
    Take(result);
    SendData(result["Data"]);
    for (auto& [id, payment] : result["Payments"].Members()) AskFor(id, payment);
}

void RunReport::KeepCoins(int amount) {
    if (amount != 0) Change("Coins", Unsent()["Coins"].Int() + amount);
}

void RunReport::Pay(const Json& prize) {
    std::string id = NewID();
    Json payments = Unsent()["Payments"];
    payments[id] = prize;
    Change("Payments", payments);
    AskFor(id, prize);
}

void RunReport::PayCoins() {
    if (!GamesparksManager::CanSend()) return;
    int coins = int(Unsent()["Coins"].Int());
    Unsent().Remove("Coins");  // in one step with what follows
    Pay(Prize(CurrencyType::Coins, coins, "LEVEL_END"));
}

void RunReport::SendAgain() {
    if (!GamesparksManager::CanSend()) return;
    bool isInMenu = SceneControl::CurrentScene == 0;
    if (Json foreseen = Unsent()["Foreseen"]; isInMenu && !foreseen.IsNull()) Take(foreseen);
    if (Json data = Unsent()["Data"]; !data.IsNull()) SendData(data);
    const Json payments = Unsent()["Payments"];
    for (auto& [id, payment] : payments.Members())  // older games kept only coins, as numbers
        AskFor(id,
               payment.IsMap() ? payment : Prize(CurrencyType::Coins, payment.Int(), "LEVEL_END"));
    if (Unsent()["Coins"].Int() > 0) PayCoins();
}
