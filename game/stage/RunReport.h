// Sends the earnings of a run to the backend. Whatever the backend hasn't accepted yet is stored,
// even if the game is closed, and is sent as soon as possible.
#pragma once

#include "engine/Event.h"
#include "engine/Json.h"
#include "engine/services/BackendService.h"
#include "game/Enumerations.h"

class ScrollItem;

// A result is {"Data": progress and loot, "Coins": how many, "Payments": {id: a prize}}.
class RunReport {
public:
    using ResponseHandler = BackendService::ReplyHandler;
    static inline Event<> OnRewardsReceived;  // the player has received the rewards

    static Json Prize(CurrencyType currency, int amount, const std::string& reason);
    static Json Price(CurrencyType currency, int amount, const std::string& reason);
    static Json Prize(const ScrollItem& blueprints);
    static Json ChallengePrize(int id);

    // The result of a run that is decided but not over yet: it counts if the game is closed now.
    // Null when the run is undecided again.
    static void SaveInterimResult(const Json& result);
    // The state of an undecided run and, under "Result", what it pays if the player gives it up.
    // Null when it is over.
    static void SaveOpenRun(const Json& run);
    static Json LoadOpenRun();
    static void Send(const Json& result);  // at the end of the run; replaces the foreseen result
    // Pays a prize or a price, now or as soon as the backend accepts it.
    static void Pay(const Json& payment);
    static void Pay(const Json& payment, const ResponseHandler& paid);
    static void AddPendingCoins(int amount);  // adds to the coins that wait to be paid
    static void CreditPendingCoins();  // pays all waiting coins, once the result screen is closed

    // Returns the ID under which to debit a price during a run. If the game is closed before it is
    // released, the player gets the price back.
    static std::string Hold(CurrencyType currency, int amount, const std::string& reason);
    static void Release(const std::string& id);  // the player has received what it was for
    static void Refund(const std::string& id);   // unless it was released

    static void ResendPending();  // when the backend can be reached again, or a new run begins
    static void EndGameUpdateResponse(const BackendReply& reply);
};
