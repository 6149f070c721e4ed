// What a run has brought, on its way to the backend. What the backend has not taken yet is kept,
// also when the game ends, and goes out as soon as it can.
#pragma once

#include "engine/Json.h"
#include "game/Enumerations.h"

class RunReport {
public:
    static void Send(Json data);        // progress and loot, at the run's end
    static void KeepCoins(int amount);  // for the player, until they are paid
    static void PayCoins();             // all that are kept, once a run's result is closed
    static void Pay(CurrencyType currency, int amount, const std::string& reason);  // at once
    static void SendAgain();  // the backend can be reached, or a new run begins
};
