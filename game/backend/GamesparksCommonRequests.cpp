#include "game/backend/GamesparksCommonRequests.h"

#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/Scenes.h"
#include "game/GameSettings.h"
#include "game/backend/DataLoader.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksShortCodes.h"
#include "game/backend/InternetConnectionCheck.h"

using Codes = GamesparksShortCodes;

static void Send(const char* event, CurrencyType currencyType, int amount, const char* reasonKey,
                 const std::string& reason, GamesparksManager::ResponseHandler handler,
                 const std::string& id = "") {
    Json data{{Codes::P_CURRENCY_TYPE, NameOf(currencyType)},
              {Codes::P_CURRENCY_AMMOUNT, amount},
              {reasonKey, reason}};
    if (!id.empty()) data["CREDIT_ID"] = id;
    GamesparksManager::Instance.LogEventRequest(event, Codes::E_CURRENCY_DATA, std::move(data),
                                                std::move(handler));
}

void GamesparksCommonRequests::CreditCurrency(CurrencyType currencyType, int amount,
                                              const std::string& creditReason,
                                              ResponseHandler responseCallback,
                                              const std::string& id) {
    Send(Codes::S_CREDIT_CURRENCY, currencyType, amount, Codes::P_CREDIT_REASON, creditReason,
         std::move(responseCallback), id);
}

void GamesparksCommonRequests::DebitCurrency(CurrencyType currencyType, int amount,
                                             const std::string& debitReason,
                                             ResponseHandler responseCallback,
                                             const std::string& id) {
    Send(Codes::S_DEBIT_CURRENCY, currencyType, amount, Codes::P_DEBIT_REASON, debitReason,
         std::move(responseCallback), id);
}

GamesparksManager::ResponseHandler GamesparksCommonRequests::BeginPurchase(
    const std::string& kind, ResponseHandler responseCallback) {
    if (!GamesparksManager::CanSend() || IsBuying(kind)) return {};
    auto purchase = std::make_shared<int>();
    purchases[kind] = purchase;
    return [purchase, responseCallback = std::move(responseCallback)](const BackendReply& reply) {
        responseCallback(reply);
    };
}

bool GamesparksCommonRequests::IsBuying(const std::string& kind) {
    return !purchases[kind].expired();
}

void GamesparksCommonRequests::ForgetPurchase(const std::string& kind) {
    purchases.erase(kind);
}

bool GamesparksCommonRequests::BuyForDiamonds(int price, CurrencyType currencyType, int amount,
                                              const std::string& reason,
                                              ResponseHandler responseCallback) {
    ResponseHandler handler = BeginPurchase(reason, std::move(responseCallback));
    if (!handler) return false;
    Json conversion{{Codes::P_CURRENCY_TO_CONVERT, NameOf(CurrencyType::Diamond)},
                    {Codes::P_CURRENCY_TO_GIVE, NameOf(currencyType)},
                    {Codes::P_CONVERT_CURRENCY_AMMOUNT, price},
                    {Codes::P_RESULT_CURRENCY_AMMOUNT, amount},
                    {Codes::P_CONVERSION_REASON, reason}};
    GamesparksManager::Instance.LogEventRequest(Codes::S_CURRENCY_CONVERSION,
                                                Codes::E_CONVERSION_DATA, std::move(conversion),
                                                std::move(handler));
    return true;
}

void GamesparksCommonRequests::EnableNightmareMode() {
    GamesparksManager::Instance.LogEventRequest(
        Codes::S_ENABLE_NIGHTMARE_MODE, [](const BackendReply& reply) {
            if (reply.HasErrors) return LogError("Enable night mode error: ", reply.Errors.Write());
            RestartSession();
        });
}

void GamesparksCommonRequests::RestartSession() {
    using Session = GamesparksAuthenticationManager;
    if (IsSignedIn()) {
        BackendService::Instance->Disconnect();
        Session::GamesparksInitialized = false;
        Session::GamesparksAuthenticatedTutorial = false;
        Session::GamesparksAuthenticationSentInTutorial = false;
        DataLoader::DataLoadedSucessfully = DataLoader::_dataLoadingAlreadyStartd = false;
        GameSettings::GameRestarted = true;
        InternetConnectionCheckNew::CheckInternetConnection([](bool isConnected) {
            if (InternetConnectionCheck::Instance)
                InternetConnectionCheck::Instance->HasInternetConnection(isConnected);
        });
        if (InternetConnectionCheck::Instance) InternetConnectionCheck::Instance->Subscribe();
    }
    Scenes::Load("SplashBenchmark", LoadMode::Restart);
}
