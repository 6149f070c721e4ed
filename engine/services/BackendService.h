// The game's interface to its hosted backend: sign-in, events by name, the list of goods.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/Json.h"

struct BackendReply {
    bool HasErrors = false;
    Json Errors;      // what went wrong, a map
    Json ScriptData;  // the event's answer, a map with "RESPONSE" and other entries
};

struct SocialConnectOptions {
    bool SwitchIfPossible = false;  // to the player already linked to the account
    bool DoNotCreateNewPlayer = false;
    bool DoNotLinkToCurrentPlayer = false;
};

struct VirtualGood {
    std::string ShortCode;
    std::string Type;  // "CURRENCY" for diamond packs
    std::optional<int64_t> Currency1Cost;
    std::string Description;
    Json PropertySet;  // null if it has none
    std::string GooglePlayProductId;
    std::string IosAppStoreProductId;
};

// Every request gets exactly one answer: in a later frame, on the main thread, in the order of the
// requests. Only Disconnect drops pending ones.
class BackendService {
public:
    using ReplyHandler = std::function<void(const BackendReply&)>;
    using AvailabilityHandler = std::function<void(bool isAvailable)>;

    static inline BackendService* Instance = nullptr;  // set at startup

    virtual ~BackendService() = default;

    // Selects the project ("Dev" or "Live") and stage ("Preview" or "Live") that answer requests.
    virtual void Connect(const std::string& project, const std::string& stage) = 0;
    // Signs out. The connection is restored automatically, so that the game can sign in again.
    virtual void Disconnect() = 0;
    virtual bool IsAvailable() const = 0;
    // Why the backend can't answer, as the key of the text shown to the player; "" if only the
    // connection is missing.
    virtual std::string UnavailableReason() const { return ""; }
    virtual bool IsSignedIn() const = 0;
    // A new listener is told the current state in a later frame, and then every change.
    virtual int AddAvailabilityListener(AvailabilityHandler listener) = 0;
    virtual void RemoveAvailabilityListener(int number) = 0;

    // The reply's "RESPONSE" holds "SwitchToPreviewStage", "Maintenance" and, as a string,
    // "ForceUpdate".
    virtual void SignInDevice(Json scriptData, ReplyHandler handler) = 0;
    virtual void SignInSocial(std::string accessToken, SocialConnectOptions options,
                              Json scriptData, ReplyHandler handler) = 0;

    // An event with at most one attribute: {"DATA": {...}}, {"LOCAL_ID": "..."}, {"AMOUNT": 5} or
    // null.
    virtual void SendEvent(std::string name, Json attribute, ReplyHandler handler) = 0;

    // Lists the goods that are sold for real money, except disabled ones.
    using GoodsHandler = std::function<void(const BackendReply&, const std::vector<VirtualGood>&)>;
    virtual void ListGoods(GoodsHandler handler) = 0;
};
