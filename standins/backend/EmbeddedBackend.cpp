#include "standins/backend/EmbeddedBackend.h"

#include <chrono>
#include <filesystem>
#include <random>

#include "engine/Describe.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Mailbox.h"
#include "standins/backend/Events.h"
#include "standins/backend/NewPlayer.h"

using namespace backend;

static int64_t DeviceTime() {
    using namespace std::chrono;
    return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

static std::string DeviceCountry() {  // "BR" of "pt_BR.UTF-8"
    const char* language = std::getenv("LANG");
    std::string_view text = language ? language : "";
    return text.size() >= 5 && text[2] == '_' ? std::string(text.substr(3, 2)) : "";
}

static BackendReply Failure(Json errors) {
    return {.HasErrors = true, .Errors = std::move(errors), .ScriptData = {}};
}

EmbeddedBackend::EmbeddedBackend(Options given)
    : options(std::move(given)),
      tables(Tables::Load()),
      random(options.seed.value_or(std::random_device()())) {
    if (options.file.empty()) options.file = DataFolder() + "/backend/player.json";
    if (!options.clock) options.clock = DeviceTime;
    if (options.country.empty()) options.country = DeviceCountry();
    Load();
}

void EmbeddedBackend::Connect(const std::string& project, const std::string&) {
    isLive = project == "Live";
}

void EmbeddedBackend::Disconnect() {
    isSignedIn = false;
    session = std::make_shared<int>();
}

void EmbeddedBackend::Post(std::function<void()> answer) {
    Mailbox::Post([owner = std::weak_ptr(session), answer = std::move(answer)] {
        if (!owner.expired()) answer();
    });
}

int EmbeddedBackend::AddAvailabilityListener(AvailabilityHandler listener) {
    listeners.push_back({++lastListener, std::move(listener)});
    TellAvailability(lastListener);
    return lastListener;
}

void EmbeddedBackend::RemoveAvailabilityListener(int number) {
    std::erase_if(listeners, [&](const Listener& listener) { return listener.number == number; });
}

void EmbeddedBackend::TellAvailability(int number) {
    Mailbox::Post([this, owner = std::weak_ptr(life), number, isAvailable = isAvailable] {
        if (owner.expired()) return;
        auto listener = std::ranges::find(listeners, number, &Listener::number);
        if (listener == listeners.end()) return;
        AvailabilityHandler handler = listener->handler;  // it may remove itself
        handler(isAvailable);
    });
}

void EmbeddedBackend::SetAvailable(bool isNowAvailable) {
    isAvailable = isNowAvailable;
    for (const Listener& listener : listeners) TellAvailability(listener.number);
}

void EmbeddedBackend::SignInDevice(Json, ReplyHandler handler) {
    Post([this, handler = std::move(handler)] { handler(SignIn()); });
}

// There is only the one player here, whatever account asks.
void EmbeddedBackend::SignInSocial(std::string, SocialConnectOptions, Json scriptData,
                                   ReplyHandler handler) {
    SignInDevice(std::move(scriptData), std::move(handler));
}

void EmbeddedBackend::SendEvent(std::string name, Json attribute, ReplyHandler handler) {
    Post([this, name = std::move(name), attribute = std::move(attribute),
          handler = std::move(handler)] { handler(Answer(name, attribute)); });
}

BackendReply EmbeddedBackend::SignIn() {
    State changed = state;
    if (changed.memory.PlayerID.empty()) {
        changed.profile.Location = options.country;
        StartAnew(changed, tables, Now());
    }
    changed.memory.IsSessionCounted = false;
    if (!Store(changed)) return Failure({{"ERROR", "NOT SAVED"}});
    isSignedIn = true;
    Json response{
        {"SwitchToPreviewStage", false}, {"Maintenance", false}, {"ForceUpdate", "false"}};
    return {.HasErrors = false, .Errors = {}, .ScriptData = {{"RESPONSE", response}}};
}

// Readers of these two replies look into "ERROR" for a key.
static void KeepErrorReadable(const std::string& event, Json& errors) {
    if ((event == "BUY_VIRTUAL_GOOD" || event == "TRANSACTION") && !errors["ERROR"].IsMap())
        errors = {{"ERROR", errors}};
}

BackendReply EmbeddedBackend::Answer(const std::string& name, const Json& attribute) {
    Json errors;
    try {
        if (!isSignedIn) throw Refusal("NOT SIGNED IN");
        Handler handler = FindEvent(name);
        if (!handler) {
            LogWarning("Backend: unknown event ", name);
            throw Refusal("UNKNOWN EVENT");
        }
        State changed = state;
        backend::Call call{Fields(attribute),        tables, random, Now(), options.clock(), isLive,
                           options.isReceiptGenuine, changed};
        Json response = handler(call);
        if (!Store(changed)) throw Refusal("NOT SAVED");
        Json scriptData = std::move(call.beside);
        if (!response.IsNull()) scriptData["RESPONSE"] = std::move(response);
        return {.HasErrors = false, .Errors = {}, .ScriptData = std::move(scriptData)};
    } catch (Refusal& refusal) {
        errors = std::move(refusal.errors);
    } catch (const std::exception& error) {  // the client waits for an answer whatever happens
        LogError("Backend: ", name, " failed: ", error.what());
        errors = {{"ERROR", "FAILED"}};
    }
    KeepErrorReadable(name, errors);
    return Failure(std::move(errors));
}

void EmbeddedBackend::ListGoods(GoodsHandler handler) {
    std::vector<VirtualGood> goods;
    for (const GoodsRow& row : tables.goods)
        for (bool isLiveGood : {false, true})
            goods.push_back(
                {.ShortCode = row.ShortCode + (isLiveGood ? "_LIVE" : ""),
                 .Type = "CURRENCY",
                 .Currency1Cost = row.Diamonds,
                 .Description = row.Description,
                 .PropertySet = {},
                 .GooglePlayProductId = row.ProductId() + (isLiveGood ? "_live" : ""),
                 .IosAppStoreProductId = row.ProductId() + (isLiveGood ? "_live" : "")});
    Post([goods = std::move(goods), handler = std::move(handler)] { handler({}, goods); });
}

// A clock that was set back neither repeats time nor stops it: time goes on from where it was.
int64_t EmbeddedBackend::Now() {
    int64_t time = options.clock();
    ahead = std::max(ahead, latest - time);
    return latest = time + ahead;
}

static std::string BackupOf(const std::string& file) {
    return file + ".previous";
}

std::optional<State> EmbeddedBackend::LoadFrom(const std::string& path) {
    std::error_code ignored;
    if (!std::filesystem::exists(path, ignored)) return {};
    try {
        return State::Read(Json::Parse(ReadFile(path).value_or(""), path));
    } catch (const JsonError& error) {
        std::string aside = path + ".damaged";
        LogError("Backend: ", error.what(), "; kept as ", aside);
        std::filesystem::rename(path, aside, ignored);
        return {};
    }
}

void EmbeddedBackend::Load() {
    std::optional<State> loaded = LoadFrom(options.file);
    if (!loaded) loaded = LoadFrom(BackupOf(options.file));
    if (!loaded) return;  // the first sign-in makes a player
    state = std::move(*loaded);
    latest = state.memory.Clock;
}

bool EmbeddedBackend::Store(State& changed) {
    if (changed.Write() == state.Write()) return true;
    changed.memory.Clock = latest;
    std::error_code ignored;
    std::filesystem::rename(options.file, BackupOf(options.file), ignored);
    if (!WriteFile(options.file, changed.Write().Write())) {
        std::filesystem::rename(BackupOf(options.file), options.file, ignored);
        return false;
    }
    state = std::move(changed);
    return true;
}
