// What a run has brought, on its way to the backend. What the backend has not taken yet is kept,
// also when the game ends, and goes out as soon as it can.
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
    static inline Event<> OnTaken;  // the player has what it brought

    static Json Prize(CurrencyType currency, int amount, const std::string& reason);
    static Json Price(CurrencyType currency, int amount, const std::string& reason);
    static Json Prize(const ScrollItem& blueprints);
    static Json WonChallenge(int id);

    // Of a run that is decided and still goes on: whatever ends the game now, it comes true. Null
    // when the run is open again.
    static void Foresee(const Json& result);
    // Of a run that is open: how it stands, and under "Result" what it brings to whoever gives it
    // up. Null when it is over.
    static void KeepOpen(const Json& run);
    static Json Open();
    static void Send(const Json& result);  // at the run's end, in place of what was foreseen
    // A prize or a price: at once, or as soon as the backend takes it.
    static void Pay(const Json& payment);
    static void Pay(const Json& payment, const ResponseHandler& paid);
    static void KeepCoins(int amount);  // for the player, until they are paid
    static void PayCoins();             // all that are kept, once a run's result is closed

    // Under the id that it gives, a price can be asked for in a run. Until it is released,
    // whoever's game ends has it back.
    static std::string Hold(CurrencyType currency, int amount, const std::string& reason);
    static void Release(const std::string& id);   // he has what it was for
    static void GiveBack(const std::string& id);  // unless it was released

    static void SendAgain();  // the backend can be reached, or a new run begins
    static void EndGameUpdateResponse(const BackendReply& reply);
};
