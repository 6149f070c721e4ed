#include "standins/backend/Call.h"

#include <algorithm>
#include <array>
#include <limits>

#include "engine/Describe.h"

namespace backend {

static constexpr int64_t EarlyTolerance = 2000;
static constexpr int64_t Day = 24 * Hour;
static constexpr size_t MaxListLength = 100;
static constexpr size_t MaxTextLength = 4096;  // except for strings that hold lists and maps
static constexpr size_t MaxPackedLength = 100'000;
static constexpr int MaxDepth = 20;

static bool IsWithinDepth(const Json& json, int depth) {
    auto isFine = [&](const Json& inner) { return IsWithinDepth(inner, depth - 1); };
    return depth > 0 && std::ranges::all_of(json.Items(), isFine) &&
           std::ranges::all_of(json.Members(), isFine, &JsonMember::value);
}

static Json Unpack(const Json& json) {
    if (json.Text().size() > MaxPackedLength) throw Refusal("TOO LONG");
    Json unpacked = json;
    try {
        if (json.IsText()) unpacked = Json::Parse(json.Text());
    } catch (const JsonError&) {
        throw Refusal("MALFORMED JSON");
    }
    if (!IsWithinDepth(unpacked, MaxDepth)) throw Refusal("NESTED TOO DEEPLY");
    return unpacked;
}

std::vector<Json> ToList(const Json& json) {
    Json list = Unpack(json);
    if (!list.IsList()) throw Refusal("NOT A LIST");
    if (list.Size() > MaxListLength) throw Refusal("LIST TOO LONG");
    return list.Items();
}

Fields::Fields(const Json& packed) : json(Unpack(packed)) {
    if (!json.IsMap() && !json.IsNull()) throw Refusal("NOT AN OBJECT");
}

const Json& Fields::GetRequired(const char* key) const {
    const Json* found = json.Find(key);
    if (!found) throw Refusal(Json({{"ERROR", ::Text("MISSING ", key)}}));
    return *found;
}

int Fields::Int(const char* key) const {
    int64_t value = Int64(key);
    if (value != int64_t(int(value))) throw Refusal("NUMBER TOO LARGE");
    return int(value);
}

int Fields::Int(const char* key, int fallback) const {
    return json.Has(key) ? Int(key) : fallback;
}

int64_t Fields::Int64(const char* key) const {
    const Json& value = GetRequired(key);
    if (!value.IsInteger()) throw Refusal(Json({{"ERROR", ::Text("NOT A WHOLE NUMBER: ", key)}}));
    return value.Int64();
}

bool Fields::Bool(const char* key) const {
    const Json& value = GetRequired(key);
    if (!value.IsBool()) throw Refusal(Json({{"ERROR", ::Text("NOT A BOOLEAN: ", key)}}));
    return value.Bool();
}

std::string Fields::Text(const char* key) const {
    const Json& value = GetRequired(key);
    if (!value.IsText()) throw Refusal(Json({{"ERROR", ::Text("NOT A STRING: ", key)}}));
    if (value.Text().size() > MaxTextLength) throw Refusal("TOO LONG");
    return value.Text();
}

std::vector<Json> Fields::List(const char* key) const {
    return ToList(GetRequired(key));
}

Currency Fields::CurrencyOf(const char* key) const {
    static constexpr std::array<std::string_view, 5> names{"Diamond", "Coins", "Energy",
                                                           "ReviveRune", "Ticket"};
    const Json& value = GetRequired(key);
    size_t number = value.IsInteger()
                        ? size_t(value.Int64())
                        : size_t(std::ranges::find(names, value.Text()) - names.begin());
    if (number >= names.size()) throw Refusal("UNKNOWN CURRENCY");
    return Currency(number);
}

Json Call::Balances() const {
    return WriteRecord(state.balances);
}

void Call::RequireCheats() const {
    if (isLive) throw Refusal("NOT ALLOWED");
}

static int64_t DayOf(int64_t time, int utcOffset) {
    int64_t local = time + utcOffset * Hour;
    return local >= 0 ? local / Day : (local - Day + 1) / Day;
}

bool Call::IsDue(int64_t time) const {
    return now + EarlyTolerance >= time;
}

bool Call::IsNewDay(int64_t since) const {
    return DayOf(now + EarlyTolerance, 0) > DayOf(since, 0);
}

int64_t Call::Today(int utcOffset) const {
    int64_t midnight = DayOf(now + EarlyTolerance, utcOffset) * Day - utcOffset * Hour;
    return std::max(now, midnight);
}

int64_t Call::DayNumber() const {
    return DayOf(now + EarlyTolerance, 0);
}

int64_t Call::LocalDate() const {
    return DayOf(now + EarlyTolerance, profile.UtcOffset);
}

int AddClamped(int balance, int64_t amount) {
    return int(std::clamp<int64_t>(balance + amount, 0, std::numeric_limits<int>::max()));
}

}  // namespace backend
