// Money in and out of the player's pocket. The reason is a text that the backend knows.
#pragma once

#include <map>
#include <memory>

#include "game/Enumerations.h"
#include "game/backend/GamesparksManager.h"

class GamesparksCommonRequests {
public:
    using ResponseHandler = GamesparksManager::ResponseHandler;

    // The backend pays or takes an id only once, however often it is asked to.
    static void CreditCurrency(CurrencyType currencyType, int amount,
                               const std::string& creditReason, ResponseHandler responseCallback,
                               const std::string& id = "");
    static void DebitCurrency(CurrencyType currencyType, int amount, const std::string& debitReason,
                              ResponseHandler responseCallback, const std::string& id = "");

    // Every purchase sends its event with the handler that this gives. It is empty while another
    // one of the kind has no answer yet: a double tap pays once.
    static ResponseHandler BeginPurchase(const std::string& kind, ResponseHandler responseCallback);
    static bool IsBuying(const std::string& kind);
    static void GiveUpPurchase(const std::string& kind);  // whose answer takes too long
    // The reason is also the kind. False when nothing was sent.
    static bool BuyForDiamonds(int price, CurrencyType currencyType, int amount,
                               const std::string& reason, ResponseHandler responseCallback);

    static void EnableNightmareMode();

    // Ends the session; the start-up scenes sign in and load everything anew.
    static void RestartSession();

private:
    // By kind. Each one lasts as long as its handler, which also goes when the session ends.
    static inline std::map<std::string, std::weak_ptr<int>> purchases;
};
