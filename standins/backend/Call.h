// One event being handled: who requested what, and everything it may read and change.
#pragma once

#include <functional>
#include <string>

#include "engine/Json.h"
#include "engine/Random.h"
#include "standins/backend/Player.h"
#include "standins/backend/Tables.h"

namespace backend {

// Thrown to end an event without any change. `errors` becomes the reply's errors.
struct Refusal {
    explicit Refusal(const char* reason) : errors({{"ERROR", reason}}) {}
    explicit Refusal(Json errors) : errors(std::move(errors)) {}
    Json errors;
};

// What the client sent. Reading a value of the wrong type refuses the event.
class Fields {
public:
    explicit Fields(const Json& json);  // a map, or a string that holds one
    int Int(const char* key) const;
    int Int(const char* key, int fallback) const;  // for optional fields
    int64_t Int64(const char* key) const;
    bool Bool(const char* key) const;
    std::string Text(const char* key) const;
    Fields Map(const char* key) const { return Fields(GetRequired(key)); }
    std::vector<Json> List(const char* key) const;  // a list, or a string that holds one
    Currency CurrencyOf(const char* key) const;     // by name or number
    const Json& Value() const { return json; }

private:
    const Json& GetRequired(const char* key) const;
    Json json;
};

std::vector<Json> ToList(const Json& json);  // a list, or a string that holds one; refuses others

// Returns whether the store has signed a receipt: {"orderId": string, "productId": string}.
using ReceiptCheck =
    std::function<bool(const std::string& signedData, const std::string& signature)>;

struct Call {
    const Fields attribute;
    const Tables& tables;
    Random& random;
    const int64_t now;         // milliseconds since 1970
    const int64_t deviceTime;  // the same by the device's clock, which may be behind
    const bool isLive;         // no cheats
    const ReceiptCheck& isReceiptGenuine;
    State& state;
    Json extraReplyData = Json::NewMap();  // what the reply carries next to "RESPONSE"

    Profile& profile = state.profile;
    Memory& memory = state.memory;

    int& Balance(Currency currency) { return state.balances[currency]; }
    Json Balances() const;
    void RequireCheats() const;  // refuses in the live project

    // The client truncates times to whole seconds, so everything counts as due a little early.
    bool IsDue(int64_t time) const;
    bool IsNewDay(int64_t since) const;      // by UTC
    int64_t Today(int utcOffset = 0) const;  // a time that falls on the current day
    int64_t DayNumber() const;
    // The number of the day in the player's time zone. Anything given once a day remembers the
    // latest one; otherwise players could bring on another midnight by changing their time zone.
    int64_t LocalDate() const;
};

int AddClamped(int balance, int64_t amount);  // clamped between 0 and the largest int

}  // namespace backend
