// The game's view of the device and the build: everything the developer's native plug-in does.
// Classes and methods are called by name; each dialog and sign-in has its own receiver for the
// answer.
#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>

#include "engine/Json.h"
#include "engine/Value.h"
#include "game/Enumerations.h"

class SceneObject;

namespace TorvaneNative {

// Players run the live game; --developer starts the one with the cheats.
inline constexpr const char* LiveApplication = "com.torvane.vextarion";
inline constexpr const char* DevelopmentApplication = "com.torvane.vextarion.dev";

class Native {
public:
    // If the plug-in has no such method, these do nothing, and return "", 2147483647 or false.
    static void CallPluggin(const std::string& className, const std::string& methodName,
                            const Values& args = {}, Ref<SceneObject> receiver = {});
    static std::string GetString(const std::string& className, const std::string& methodName,
                                 const Values& args = {});
    static int GetInt(const std::string& className, const std::string& methodName,
                      const Values& args = {});
    static bool GetBool(const std::string& className, const std::string& methodName,
                        const Values& args = {});

    static std::string GetConfiguration(const std::string& key);  // of the build; "" if unknown
    static std::string GetVersionName();
    static int GetVersionCode();
    static std::string GetPackageName();
    static bool CanReadOBB(bool primaryOnly);
    static bool IsBetaBuild();
    static std::string GetPlatformName();

    // Opens a page or an email in the system's own application; "" does nothing.
    static void OpenLink(const std::string& link);
    static void OpenStorePage() { OpenLink(GetConfiguration("store_page")); }
    static void OpenTermsPage() { OpenLink(GetConfiguration("terms_page")); }
    static void OpenPrivacyPage() { OpenLink(GetConfiguration("privacy_page")); }
};

enum class AuthData { FACEBOOKTOKEN, GOOGLETOKEN };

// Accounts with other services. One sign-in at a time: a new one replaces the one still waiting.
class Authentication {
public:
    // Receives the access token, or an error message.
    using Callback = std::function<void(bool isConnected, const std::string& data)>;

    static void Initialize(ConnectToServiceType service);
    static void Connect(Callback callback, ConnectToServiceType service);
    static void Disconnect(ConnectToServiceType service);
    static void SetAdvertiserTracking(bool) {}  // not needed on this device
    static void InitializeFacebook();
    static bool IsFacebookInitalized() { return _isFacebookInitialized; }
    static const std::map<AuthData, std::string>& GetAuthenticationData() {
        return _authenticationData;
    }
    static ConnectToServiceType IsConnectedToService() { return _connectedService; }

    static inline bool _isInitialized = false, _isInitializing = false;
    static inline bool _isFacebookInitialized = false;
    static inline Callback _callback;  // receives the result of the current sign-in
    static inline ConnectToServiceType _service = ConnectToServiceType::NONE;  // being signed in to
    static inline std::map<AuthData, std::string> _authenticationData;
    static inline ConnectToServiceType _connectedService = ConnectToServiceType::NONE;

private:
    static void EndInitialize(bool isSuccess, const std::string& text);
    static void ConnectFacebook();
    static void ConnectGoogle();
    static void Answer(bool isSuccess, const std::string& data);
    static void End(ConnectToServiceType service, AuthData kind, bool isSuccess,
                    const std::string& data);
};

// The user of the platform's games service on this device.
class TorvaneLocalUser {
public:
    static bool IsAuthenticated() { return Native::GetBool("Authentication", "isAuthenticated"); }
    static std::string UserName() { return Native::GetString("Authentication", "GetUserName"); }
    static std::string Id() { return Native::GetString("Authentication", "GetID"); }
};

// Native dialogs. They need no canvas and outlast scenes; the answer arrives later.
class Popups {
public:
    using Callback = std::function<void(MessageResponse)>;
    static void ShowDialog(const std::string& title, const std::string& message,
                           const std::string& yesButton, const std::string& noButton,
                           const std::string& url, Callback responseCallback);
    static void ShowMessage(const std::string& title, const std::string& message,
                            const std::string& okButton, Callback responseCallback);
    static void ShowRateUs(const std::string& title, const std::string& message,
                           const std::string& yesButton, const std::string& laterButton,
                           const std::string& noButton, Callback responseCallback);
};

// These throw a DeviceError if the device can't share.
class Social {
public:
    static void FacebookPostImage(const std::string& text, const std::string& imgPath);
    static void FacebookPostUrl(const std::string& text, const std::string& url);
    static void TwitterPostImage(const std::string& text, const std::string& imgPath);
    static void TwitterPostUrl(const std::string& text, const std::string& url);
};

// Events for the network that advertises the game. The first one waits until the logger starts.
class Log {
public:
    static void Init();
    static void LogFacebookPurchase(double logPurchase, const std::string& currency,
                                    const Json& parameters = {});
    static void LogFacebookAppEvent(const std::string& logEvent,
                                    std::optional<float> valueToSum = {},
                                    const Json& parameters = {});

    static inline bool _isInitialized = false;
    static inline std::string _backup;  // the event that waits
};

inline void InitializeFacebook() {
    Authentication::InitializeFacebook();
}

}  // namespace TorvaneNative
