// The device and the build, as the game sees them: everything that the maker's plug-in for the
// device can do. Its classes and methods are called by name; each dialog and sign-in has a receiver
// of its own, which hears the answer.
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

// Players have the live game; whoever starts it with --developer gets the one with the cheats.
inline constexpr const char* LiveApplication = "com.torvane.vextarion";
inline constexpr const char* DevelopmentApplication = "com.torvane.vextarion.dev";

class Native {
public:
    // What the plug-in lacks does nothing, and gives no text, 2147483647 or false.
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

    // A page or mail in the system's own application; "" does nothing.
    static void OpenLink(const std::string& link);
    static void OpenStorePage() { OpenLink(GetConfiguration("store_page")); }
    static void OpenTermsPage() { OpenLink(GetConfiguration("terms_page")); }
    static void OpenPrivacyPage() { OpenLink(GetConfiguration("privacy_page")); }
};

enum class AuthData { FACEBOOKTOKEN, GOOGLETOKEN };

// Accounts elsewhere. One sign-in at a time: a new one takes the place of the one that waits.
class Authentication {
public:
    // With the access token, or with what went wrong.
    using Callback = std::function<void(bool isConnected, const std::string& data)>;

    static void Initialize(ConnectToServiceType service);
    static void Connect(Callback callback, ConnectToServiceType service);
    static void Disconnect(ConnectToServiceType service);
    static void SetAdvertiserTracking(bool) {}  // this device asks nobody
    static void InitializeFacebook();
    static bool IsFacebookInitalized() { return _isFacebookInitialized; }
    static const std::map<AuthData, std::string>& GetAuthenticationData() {
        return _authenticationData;
    }
    static ConnectToServiceType IsConnectedToService() { return _connectedService; }

    static inline bool _isInitialized = false, _isInitializing = false;
    static inline bool _isFacebookInitialized = false;
    static inline Callback _callback;  // waits for the sign-in
    static inline ConnectToServiceType _service = ConnectToServiceType::NONE;  // it is for this one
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

// Whom the platform's games service knows on this device.
class TorvaneLocalUser {
public:
    static bool IsAuthenticated() { return Native::GetBool("Authentication", "isAuthenticated"); }
    static std::string UserName() { return Native::GetString("Authentication", "GetUserName"); }
    static std::string Id() { return Native::GetString("Authentication", "GetID"); }
};

// Dialogs of the device itself. They need no canvas and outlast scenes; the answer comes later.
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

// These throw a DeviceError where the device cannot share.
class Social {
public:
    static void FacebookPostImage(const std::string& text, const std::string& imgPath);
    static void FacebookPostUrl(const std::string& text, const std::string& url);
    static void TwitterPostImage(const std::string& text, const std::string& imgPath);
    static void TwitterPostUrl(const std::string& text, const std::string& url);
};

// Events for the network that shows the game's advertisements. The first one waits until the
// logger has started.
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
