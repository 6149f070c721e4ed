// Money in and out of the player's pocket. The reason is a text that the backend knows.
#pragma once

#include "game/Enumerations.h"
#include "game/backend/GamesparksManager.h"

class GamesparksCommonRequests {
public:
    using ResponseHandler = GamesparksManager::ResponseHandler;

    static void CreditCurrency(CurrencyType currencyType, int amount,
                               const std::string& creditReason, ResponseHandler responseCallback);
    static void DebitCurrency(CurrencyType currencyType, int amount, const std::string& debitReason,
                              ResponseHandler responseCallback);
    static void BuyForDiamonds(int price, CurrencyType currencyType, int amount,
                               const std::string& reason, ResponseHandler responseCallback);
    static void EnableNightmareMode();

    // Ends the session; the start-up scenes sign in and load everything anew.
    static void RestartSession();
};
