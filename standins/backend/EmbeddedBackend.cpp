#include "standins/backend/EmbeddedBackend.h"

#include <chrono>
#include <random>

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/Disk.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Mailbox.h"
#include "engine/Saves.h"
#include "engine/Steps.h"
#include "standins/backend/Events.h"
#include "standins/backend/NewPlayer.h"
#include "standins/device/Accounts.h"

using namespace backend;

static constexpr int64_t MaxClockGap = 24 * Hour;

static int64_t DeviceTime() {
    using namespace std::chrono;
    return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

static std::string DeviceCountry() {  // such as "BR" from "pt_BR.UTF-8"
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
    SetCanSave(true);
    session = std::make_shared<int>();
    requests.clear();
}

void EmbeddedBackend::Enqueue(Request request) {
    requests.push_back(std::move(request));
    ScheduleAnswers();
}

void EmbeddedBackend::ScheduleAnswers() {
    Mailbox::Post([this, owner = std::weak_ptr(session)] {
        if (!owner.expired() && !requests.empty()) AnswerAll();
    });
}

// All requests of one frame are saved in one step: if the game is killed, either all of them have
// happened or none. If saving fails, they wait, and so does every later request, so nothing the
// player does is lost while the disk is full.
void EmbeddedBackend::AnswerAll() {
    if (FrameNumber() < retryFrame) return ScheduleAnswers();
    std::vector<Request> batch = std::exchange(requests, {});
    State changed = state;
    std::vector<std::function<void()>> answers;
    for (const Request& request : batch) answers.push_back(request(changed));
    bool wasWaiting = !canSave, isStored = Store(changed);
    SetCanSave(isStored);
    if (!isStored) {
        retryFrame = FrameNumber() + Disk::FramesBetweenTries;
        requests = std::move(batch);
        return ScheduleAnswers();
    }
    auto sendAnswers = [owner = std::weak_ptr(session), answers = std::move(answers)] {
        for (auto& answer : answers)
            if (!owner.expired()) Guarded(nullptr, "a callback for a backend reply", answer);
    };
    // After a failure, the game must first hear that the backend is available again. Until then, it
    // sends nothing, not even to collect what an answer says is paid.
    wasWaiting ? Mailbox::Post(sendAnswers) : sendAnswers();
}

void EmbeddedBackend::SetCanSave(bool canSaveNow) {
    if (canSave == canSaveNow) return;
    canSave = canSaveNow;
    for (const Listener& listener : listeners) NotifyAvailability(listener.number);
}

std::string EmbeddedBackend::UnavailableReason() const {
    return canSave ? "" : "Not_Saved";
}

int EmbeddedBackend::AddAvailabilityListener(AvailabilityHandler listener) {
    listeners.push_back({++lastListener, std::move(listener)});
    NotifyAvailability(lastListener);
    return lastListener;
}

void EmbeddedBackend::RemoveAvailabilityListener(int number) {
    std::erase_if(listeners, [&](const Listener& listener) { return listener.number == number; });
}

void EmbeddedBackend::NotifyAvailability(int number) {
    Mailbox::Post([this, owner = std::weak_ptr(lifetime), number, isAvailable = IsAvailable()] {
        if (owner.expired()) return;
        auto listener = std::ranges::find(listeners, number, &Listener::number);
        if (listener == listeners.end()) return;
        AvailabilityHandler handler = listener->handler;  // copied, because it may remove itself
        handler(isAvailable);
    });
}

void EmbeddedBackend::SetAvailable(bool isNowAvailable) {
    isAvailable = isNowAvailable;
    for (const Listener& listener : listeners) NotifyAvailability(listener.number);
}

void EmbeddedBackend::SignInDevice(Json, ReplyHandler handler) {
    Enqueue([this, handler = std::move(handler)](State& changed) {
        return [handler, reply = SignIn(changed)] { handler(reply); };
    });
}

// There is only one player here, and every account they sign in with is linked to them.
void EmbeddedBackend::SignInSocial(std::string accessToken, SocialConnectOptions options, Json,
                                   ReplyHandler handler) {
    Enqueue([this, account = Accounts::OwnerOf(accessToken), options,
             handler = std::move(handler)](State& changed) {
        BackendReply reply = Failure({{"accessToken", "NOTAUTHENTICATED"}});
        if (!account.empty())
            reply = SignIn(changed, options.DoNotLinkToCurrentPlayer ? "" : account);
        return [handler, reply] { handler(reply); };
    });
}

void EmbeddedBackend::SendEvent(std::string name, Json attribute, ReplyHandler handler) {
    Enqueue([this, name = std::move(name), attribute = std::move(attribute),
             handler = std::move(handler)](State& changed) {
        return [handler, reply = Answer(changed, name, attribute)] { handler(reply); };
    });
}

BackendReply EmbeddedBackend::SignIn(State& changed, const std::string& newAccount) {
    if (changed.memory.PlayerID.empty()) {
        changed.profile.Location = options.country;
        StartAnew(changed, tables, Now());
    }
    changed.memory.IsSessionCounted = false;
    std::vector<std::string>& accounts = changed.memory.Accounts;
    if (!newAccount.empty() && std::ranges::find(accounts, newAccount) == accounts.end())
        accounts.push_back(newAccount);
    isSignedIn = true;
    Json response{
        {"SwitchToPreviewStage", false}, {"Maintenance", false}, {"ForceUpdate", "false"}};
    return {.HasErrors = false, .Errors = {}, .ScriptData = {{"RESPONSE", response}}};
}

// The client expects "ERROR" to be a map in the replies to these two events.
static void WrapErrorForClient(const std::string& event, Json& errors) {
    if ((event == "BUY_VIRTUAL_GOOD" || event == "TRANSACTION") && !errors["ERROR"].IsMap())
        errors = {{"ERROR", errors}};
}

BackendReply EmbeddedBackend::Answer(State& current, const std::string& name,
                                     const Json& attribute) {
    Json errors;
    try {
        if (!isSignedIn) throw Refusal("NOT SIGNED IN");
        Handler handler = FindEvent(name);
        if (!handler) {
            LogWarning("Backend: unknown event ", name);
            throw Refusal("UNKNOWN EVENT");
        }
        State changed = current;
        backend::Call call{Fields(attribute),        tables, random, Now(), options.clock(), isLive,
                           options.isReceiptGenuine, changed};
        Json response = handler(call);
        State::Read(changed.Write());  // throws if the new state could not be loaded again
        current = std::move(changed);
        Json scriptData = std::move(call.extraReplyData);
        if (!response.IsNull()) scriptData["RESPONSE"] = std::move(response);
        return {.HasErrors = false, .Errors = {}, .ScriptData = std::move(scriptData)};
    } catch (Refusal& refusal) {
        errors = std::move(refusal.errors);
    } catch (const std::exception& error) {  // the client needs an answer whatever happens
        LogError("Backend: ", name, " failed: ", error.what());
        errors = {{"ERROR", "FAILED"}};
    }
    WrapErrorForClient(name, errors);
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
                 .PropertySet = ContentsOf(row),
                 .GooglePlayProductId = row.ProductId() + (isLiveGood ? "_live" : ""),
                 .IosAppStoreProductId = row.ProductId() + (isLiveGood ? "_live" : "")});
    Enqueue([goods = std::move(goods), handler = std::move(handler)](State&) {
        return [=] { handler({}, goods); };
    });
}

// Setting the device's clock back neither repeats time nor stops it, whether or not the game was
// running: time continues from where it was until the clock has caught up. Until then, any gap
// counts as one day at most, so that a clock that is wrong at every start can't carry the game into
// another century.
int64_t EmbeddedBackend::Now() {
    int64_t time = options.clock();
    int64_t passed =
        std::clamp<int64_t>(time - std::exchange(lastDeviceTime, time), 0, MaxClockGap);
    return lastTime = std::max(time, lastTime + passed);
}

void EmbeddedBackend::Load() {
    bool isKnown = LoadSave(options.file, [&](const Json& json) { state = State::Read(json); });
    if (!isKnown) return;  // the first sign-in creates a player
    lastTime = state.memory.Clock;
    lastDeviceTime = state.memory.DeviceClock != None ? state.memory.DeviceClock : lastTime;
}

bool EmbeddedBackend::Store(State& changed) {
    if (changed.Write() == state.Write()) return true;
    changed.memory.Clock = lastTime;
    changed.memory.DeviceClock = lastDeviceTime;
    if (!WriteSave(options.file, changed.Write())) return false;
    state = std::move(changed);
    return true;
}
