#include "engine/Preferences.h"

#include <map>
#include <optional>

#include "engine/Clock.h"
#include "engine/Disk.h"
#include "engine/Files.h"
#include "engine/Json.h"
#include "engine/Log.h"

static std::optional<std::map<std::string, Json, std::less<>>> values;
static bool isChanged = false;
static int64_t nextTry = 0;

static std::string Path() {
    return DataFolder() + "/preferences.json";
}

static auto& Stored() {
    if (values) return *values;
    Json stored;
    try {
        stored = Json::Parse(ReadFile(Path()).value_or("{}"), Path());
    } catch (const JsonError& error) {
        LogError(error.what());
        SetAside(Path());
    }
    values.emplace();
    for (JsonMember& member : stored.Members())
        values->emplace(member.key, std::move(member.value));
    return *values;
}

static const Json& Get(std::string_view key) {
    static const Json none;
    auto found = Stored().find(key);
    return found != Stored().end() ? found->second : none;
}

static void Set(std::string_view key, Json value) {
    if (Preferences::Has(key) && Get(key) == value) return;
    Stored().insert_or_assign(std::string(key), std::move(value));
    isChanged = true;
}

int Preferences::GetInt(std::string_view key, int fallback) {
    return Get(key).Int(fallback);
}
float Preferences::GetFloat(std::string_view key, float fallback) {
    return float(Get(key).Number(fallback));
}
std::string Preferences::GetText(std::string_view key, std::string_view fallback) {
    return Get(key).IsText() ? Get(key).Text() : std::string(fallback);
}
void Preferences::SetInt(std::string_view key, int value) {
    Set(key, value);
}
void Preferences::SetFloat(std::string_view key, float value) {
    Set(key, value);
}
void Preferences::SetText(std::string_view key, std::string_view value) {
    Set(key, value);
}
bool Preferences::Has(std::string_view key) {
    return Stored().contains(key);
}

void Preferences::Remove(std::string_view key) {
    auto found = Stored().find(key);
    if (found == Stored().end()) return;
    Stored().erase(found);
    isChanged = true;
}

void Preferences::RemoveAll() {
    isChanged = isChanged || !Stored().empty();
    Stored().clear();
}

void Preferences::Save() {
    if (!isChanged || FrameNumber() < nextTry) return;
    Json all = Json::NewMap();
    for (auto& [key, value] : Stored()) all.Members().push_back(JsonMember{key, value});
    isChanged = !WriteFile(Path(), all.WritePretty());
    if (isChanged) nextTry = FrameNumber() + Disk::FramesBetweenTries;
}

void Preferences::Reload() {
    values.reset();
    isChanged = false;
    nextTry = 0;
    Stored();
}
