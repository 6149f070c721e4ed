// Credits and debits the player's currencies. The reason is a text that the backend knows.
#pragma once

#include <map>
#include <memory>

#include "game/Enumerations.h"
#include "game/backend/GamesparksManager.h"

class GamesparksCommonRequests {
public:
    using ResponseHandler = GamesparksManager::ResponseHandler;

    // The backend processes each id only once, however often it is sent.
    static void CreditCurrency(CurrencyType currencyType, int amount,
                               const std::string& creditReason, ResponseHandler responseCallback,
                               const std::string& id = "");
    static void DebitCurrency(CurrencyType currencyType, int amount, const std::string& debitReason,
                              ResponseHandler responseCallback, const std::string& id = "");

    // Returns the handler to send with a purchase event. It is empty while another purchase of the
    // same kind is still pending, so that a double tap pays only once.
    static ResponseHandler BeginPurchase(const std::string& kind, ResponseHandler responseCallback);
    static bool IsBuying(const std::string& kind);
    static void ForgetPurchase(const std::string& kind);  // stops waiting for its reply
    // The reason also serves as the kind. Returns false if nothing was sent.
    static bool BuyForDiamonds(int price, CurrencyType currencyType, int amount,
                               const std::string& reason, ResponseHandler responseCallback);

    static void EnableNightmareMode();

    // Ends the session; the startup scenes then sign in and load everything again.
    static void RestartSession();

private:
    // Pending purchases by kind. Each entry expires with its reply handler, which is also dropped
    // when the session ends.
    static inline std::map<std::string, std::weak_ptr<int>> purchases;
};
