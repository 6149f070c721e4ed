// One event on its way: who asked for what, and everything it may read and change.
#pragma once

#include <functional>
#include <string>

#include "engine/Json.h"
#include "engine/Random.h"
#include "standins/backend/Player.h"
#include "standins/backend/Tables.h"

namespace backend {

// Ends an event without any change. What it carries becomes the reply's errors.
struct Refusal {
    explicit Refusal(const char* reason) : errors({{"ERROR", reason}}) {}
    explicit Refusal(Json errors) : errors(std::move(errors)) {}
    Json errors;
};

// What the client sent: every read of a wrong kind refuses the event.
class Fields {
public:
    explicit Fields(const Json& json);  // a map, or a text that holds one
    int Int(const char* key) const;
    int Int(const char* key, int fallback) const;  // where it may be missing
    int64_t Int64(const char* key) const;
    bool Bool(const char* key) const;
    std::string Text(const char* key) const;
    Fields Map(const char* key) const { return Fields(Need(key)); }
    std::vector<Json> List(const char* key) const;  // a list, or a text that holds one
    Currency CurrencyOf(const char* key) const;     // by name or number
    const Json& Value() const { return json; }

private:
    const Json& Need(const char* key) const;
    Json json;
};

std::vector<Json> ListIn(const Json& json);  // a list, or a text that holds one; refuses others

// Whether the store has signed a receipt: {"orderId": text, "productId": text}.
using ReceiptCheck =
    std::function<bool(const std::string& signedData, const std::string& signature)>;

struct Call {
    const Fields attribute;
    const Tables& tables;
    Random& random;
    const int64_t now;         // milliseconds since 1970
    const int64_t deviceTime;  // the same, as the device tells it: its clock may be behind
    const bool isLive;         // no cheats
    const ReceiptCheck& isReceiptGenuine;
    State& state;
    Json beside = Json::NewMap();  // what the reply carries next to "RESPONSE"

    Profile& profile = state.profile;
    Memory& memory = state.memory;

    int& Balance(Currency currency) { return state.balances[currency]; }
    Json Balances() const;
    void NeedCheats() const;  // refuses in the live project

    // The client cuts times to whole seconds, so everything counts as due a little early.
    bool IsDue(int64_t time) const;
    bool IsNewDay(int64_t since) const;      // by UTC
    int64_t Today(int utcOffset = 0) const;  // a time that belongs to the present day
    int64_t DayNumber() const;
    // A number as well, by the clock of the player's place. What comes once a day remembers the
    // latest one it came on: else each hour would bring a midnight to whoever changes the time
    // zone.
    int64_t LocalDate() const;
};

int AddLimited(int balance, int64_t amount);  // never beyond the largest number, never below 0

}  // namespace backend
