// The hosted game backend as the game sees it: sign-in, events by name, the list of goods.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/Json.h"

struct BackendReply {
    bool HasErrors = false;
    Json Errors;      // what went wrong, a map
    Json ScriptData;  // what the event answered, a map: "RESPONSE" and what stands beside it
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
    Json PropertySet;  // null when the good has none
    std::string GooglePlayProductId;
    std::string IosAppStoreProductId;
};

// Every request gets exactly one answer: in a later frame, on the main thread, in the order of
// sending. Only Disconnect drops those still on their way.
class BackendService {
public:
    using ReplyHandler = std::function<void(const BackendReply&)>;
    using AvailabilityHandler = std::function<void(bool isAvailable)>;

    static inline BackendService* Instance = nullptr;  // the program's start sets it

    virtual ~BackendService() = default;

    // Which project ("Dev" or "Live") and stage ("Preview" or "Live") answers from now on.
    virtual void Connect(const std::string& project, const std::string& stage) = 0;
    // Signs out. The connection comes back by itself, so that the game can sign in again.
    virtual void Disconnect() = 0;
    virtual bool IsAvailable() const = 0;
    // What keeps it from answering, by the key of the text that tells the player; "" when it is
    // only the connection.
    virtual std::string Trouble() const { return ""; }
    virtual bool IsSignedIn() const = 0;
    // A new listener first hears the present state, in a later frame; then every change.
    virtual int AddAvailabilityListener(AvailabilityHandler listener) = 0;
    virtual void RemoveAvailabilityListener(int number) = 0;

    // "RESPONSE" holds "SwitchToPreviewStage", "Maintenance" and, as a text, "ForceUpdate".
    virtual void SignInDevice(Json scriptData, ReplyHandler handler) = 0;
    virtual void SignInSocial(std::string accessToken, SocialConnectOptions options,
                              Json scriptData, ReplyHandler handler) = 0;

    // An event with at most one attribute: {"DATA": {...}}, {"LOCAL_ID": "..."}, {"AMOUNT": 5} or
    // null.
    virtual void SendEvent(std::string name, Json attribute, ReplyHandler handler) = 0;

    // The goods of the store for real money; disabled ones are left out.
    using GoodsHandler = std::function<void(const BackendReply&, const std::vector<VirtualGood>&)>;
    virtual void ListGoods(GoodsHandler handler) = 0;
};
