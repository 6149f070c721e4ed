// What a run has brought, on its way to the backend. What the backend has not taken yet is kept,
// also when the game ends, and goes out as soon as it can.
#pragma once

#include "engine/Event.h"
#include "engine/Json.h"
#include "game/Enumerations.h"

struct BackendReply;
class ScrollItem;

// A result is {"Data": progress and loot, "Coins": how many, "Payments": {id: a prize}}.
class RunReport {
public:
    static inline Event<> OnTaken;  // the player has what it brought

    static Json Prize(CurrencyType currency, int amount, const std::string& reason);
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
    static void Pay(const Json& prize);    // at once, or as soon as the backend takes it
    static void KeepCoins(int amount);     // for the player, until they are paid
    static void PayCoins();                // all that are kept, once a run's result is closed
    static void SendAgain();               // the backend can be reached, or a new run begins
    static void EndGameUpdateResponse(const BackendReply& reply);
};
