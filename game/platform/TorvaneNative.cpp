#include "game/platform/TorvaneNative.h"

#include <limits>

#include "engine/Log.h"
#include "engine/Mailbox.h"
#include "engine/SceneObject.h"
#include "engine/StartOver.h"
#include "engine/services/DeviceService.h"
#include "game/platform/AndroidPopUp.h"
#include "game/platform/AuthenticationCallback.h"

STARTS_OVER(TorvaneNative::Authentication, _isInitialized, _isInitializing, _isFacebookInitialized,
            _callback, _service, _authenticationData, _connectedService)
STARTS_OVER(TorvaneNative::Log, _isInitialized, _backup)

namespace TorvaneNative {

static DeviceService& Device() {
    if (!DeviceService::Instance) throw DeviceError("the device plug-in is missing");
    return *DeviceService::Instance;
}

// ---- Calling the plug-in by name ----

template <class T>
static std::optional<T> Ask(const std::string& className, const std::string& methodName,
                            const Values& args) {
    try {
        Value answer = Device().Query(className, methodName, args);
        if (const T* value = answer.As<T>()) return *value;
        LogWarning(className, ".", methodName,
                   " returned a value of the wrong type: ", answer.KindName());
    } catch (const DeviceError& error) {
        LogWarning(error.what());
    }
    return {};
}

void Native::CallPluggin(const std::string& className, const std::string& methodName,
                         const Values& args, Ref<SceneObject> receiver) {
    try {
        Device().Start(className, methodName, args, receiver);
    } catch (const DeviceError& error) {
        LogWarning(error.what());
    }
}

std::string Native::GetString(const std::string& className, const std::string& methodName,
                              const Values& args) {
    return Ask<std::string>(className, methodName, args).value_or("");
}
int Native::GetInt(const std::string& className, const std::string& methodName,
                   const Values& args) {
    std::optional<int64_t> value = Ask<int64_t>(className, methodName, args);
    return value ? int(*value) : std::numeric_limits<int>::max();  // only the low 32 bits
}
bool Native::GetBool(const std::string& className, const std::string& methodName,
                     const Values& args) {
    return Ask<bool>(className, methodName, args).value_or(false);
}

// ---- Build ----

static constexpr const char* Build = "GameConfigurationInfo";

std::string Native::GetConfiguration(const std::string& key) {
    return GetString(Build, "GetString", {key});
}
std::string Native::GetVersionName() {
    return GetString(Build, "GetVersionName");
}
int Native::GetVersionCode() {
    return GetInt(Build, "GetVersionCode");
}
std::string Native::GetPackageName() {
    return GetString(Build, "GetPackageName");
}
bool Native::CanReadOBB(bool primaryOnly) {
    return GetBool(Build, "CanReadObb", {primaryOnly});
}
bool Native::IsBetaBuild() {
    return GetConfiguration("gamesparks_project") != "live" ||
           GetConfiguration("gamesparks_stage") != "live";
}
std::string Native::GetPlatformName() {
    return "Linux";
}
void Native::OpenLink(const std::string& link) {
    if (link.empty() || !DeviceService::Instance) return LogInfo("There is no page to open");
    DeviceService::Instance->OpenLink(link);
}

// ---- Accounts ----

// Reports a failure if there is no plug-in to answer.
static void Request(const char* methodName, const char* receiverName,
                    AuthenticationCallback::Callback callback) {
    auto* receiver = AuthenticationCallback::Create(receiverName, std::move(callback));
    try {
        Device().Start("Authentication", methodName, {}, receiver->object);
    } catch (const DeviceError& error) {
        Mailbox::Post([waiting = Ref(receiver), reason = std::string(error.what())] {
            if (waiting) waiting->OnAuthenticationErrorCallback(reason);
        });
    }
}

void Authentication::Initialize(ConnectToServiceType) {
    if (_isInitialized || _isInitializing) return;
    _isInitializing = true;
    LogInfo("Init Authentication");
    Request("Init", "InitComplete", EndInitialize);
}

// A failure is reported to the waiting callback, too; the next attempt starts over.
void Authentication::EndInitialize(bool isSuccess, const std::string& text) {
    _isInitializing = false;
    if (!isSuccess) {
        LogError("Initialization Failed: ", text);
        return Answer(false, text);
    }
    Native::CallPluggin("Authentication", "printHashKey");
    _isInitialized = true;
    _authenticationData.clear();
    if (_callback) Connect(std::exchange(_callback, nullptr), _service);
}

void Authentication::Connect(Callback callback, ConnectToServiceType service) {
    _callback = std::move(callback);
    _service = service;
    if (!_isInitialized) return Initialize(service);
    LogInfo("Connecting to service: ", NameOf(service));
    service == ConnectToServiceType::GOOGLE_PLAY_OR_GAME_CENTER ? ConnectGoogle()
                                                                : ConnectFacebook();
}

void Authentication::ConnectFacebook() {
    if (!_isFacebookInitialized) {
        static constexpr const char* error =
            "Facebook Needs to be Initialized before it can be used for authentication.";
        LogError(error);
        return Mailbox::Post([] { Answer(false, error); });
    }
    LogInfo("Authenticate Facebook");
    Request("facebookLogin", "AuthenticationCallback", [](bool isSuccess, const std::string& data) {
        LogInfo("Facebook Connect: ", isSuccess ? "True" : "False");
        auto previous = _authenticationData.find(AuthData::FACEBOOKTOKEN);
        if (isSuccess && previous != _authenticationData.end() && previous->second != data)
            LogInfo("New Facebook Token was recieved that was different from previous token.");
        End(ConnectToServiceType::FACEBOOK, AuthData::FACEBOOKTOKEN, isSuccess, data);
    });
}

static void LogUser() {
    LogInfo("GoogleId - ", TorvaneLocalUser::Id());
    LogInfo("UserName - ", TorvaneLocalUser::UserName());
}

// Doesn't call back if the player is already signed in.
void Authentication::ConnectGoogle() {
    if (TorvaneLocalUser::IsAuthenticated()) {
        LogInfo("UserAutentication Success: True");
        LogInfo("User authenticated");
        return LogUser();
    }
    LogInfo("Getting Token");
    Request("SignInToGooglePlay", "AuthenticationCallback",
            [](bool isSuccess, const std::string& data) {
                LogInfo(isSuccess ? "Recieve Token Success" : "Recieve Token failed: " + data);
                if (isSuccess) LogUser();
                End(ConnectToServiceType::GOOGLE_PLAY_OR_GAME_CENTER, AuthData::GOOGLETOKEN,
                    isSuccess, data);
            });
}

void Authentication::End(ConnectToServiceType service, AuthData kind, bool isSuccess,
                         const std::string& data) {
    if (isSuccess) {
        _authenticationData[kind] = data;
        _connectedService = service;
    }
    Answer(isSuccess, data);
}

void Authentication::Answer(bool isSuccess, const std::string& data) {
    if (Callback callback = std::exchange(_callback, nullptr)) callback(isSuccess, data);
}

void Authentication::Disconnect(ConnectToServiceType service) {
    bool isGoogle = service == ConnectToServiceType::GOOGLE_PLAY_OR_GAME_CENTER;
    LogInfo(isGoogle ? "Disconnect GooglePlay" : "Disconnect Facebook");
    Native::CallPluggin("Authentication",
                        isGoogle ? "SignOutGooglePlay" : "disconnectFromFacebook");
    _connectedService = ConnectToServiceType::NONE;
    _authenticationData.clear();
}

void Authentication::InitializeFacebook() {
    LogInfo("Initializing Facebook");
    Native::CallPluggin("Authentication", "InitializeFacebook");
    _isFacebookInitialized = true;
}

// ---- Dialogs ----

void Popups::ShowDialog(const std::string& title, const std::string& message,
                        const std::string& yesButton, const std::string& noButton,
                        const std::string& url, Callback responseCallback) {
    AndroidPopUp* receiver = AndroidPopUp::Create("ShowDialog", std::move(responseCallback));
    receiver->SetURL(url);
    Native::CallPluggin("PopupManager", "ShowDialogPopup", {title, message, yesButton, noButton},
                        receiver->object);
}

void Popups::ShowMessage(const std::string& title, const std::string& message,
                         const std::string& okButton, Callback responseCallback) {
    AndroidPopUp* receiver = AndroidPopUp::Create("ShowMessage", std::move(responseCallback));
    Native::CallPluggin("PopupManager", "ShowMessagePopup", {title, message, okButton},
                        receiver->object);
}

void Popups::ShowRateUs(const std::string& title, const std::string& message,
                        const std::string& yesButton, const std::string& laterButton,
                        const std::string& noButton, Callback responseCallback) {
    AndroidPopUp* receiver = AndroidPopUp::Create("ShowRateUs", std::move(responseCallback));
    Native::CallPluggin("PopupManager", "ShowRatePopup",
                        {title, message, yesButton, laterButton, noButton}, receiver->object);
}

// ---- Sharing ----

static void Share(const std::string& what, const char* complaint, const char* methodName,
                  const Values& args) {
    if (what.empty()) return LogInfo(complaint);
    Device().Query("SocialManager", methodName, args);
}

void Social::FacebookPostImage(const std::string& text, const std::string& imgPath) {
    Share(imgPath, "Image path in FacebookPostImage is null", "ShareImageOnFacebook",
          {imgPath, text});
}
void Social::FacebookPostUrl(const std::string& text, const std::string& url) {
    Share(url, "Url in FacebookPostUrl is null", "ShareLinkOnFacebook", {url, text});
}
void Social::TwitterPostImage(const std::string& text, const std::string& imgPath) {
    Share(imgPath, "Image path in TwitterPostImage is null", "ShareImageOnTwitter",
          {text, imgPath});
}
void Social::TwitterPostUrl(const std::string& text, const std::string& url) {
    Share(url, "Url in TwitterPostUrl is null", "ShareTextOnTwitter", {text, url});
}

// ---- Events ----

static void SendLog(const std::string& arguments) {
    Native::CallPluggin("FBLogger", "LogAppEvent", {arguments});
}

void Log::Init() {
    auto complete = [](bool, const std::string&) {
        LogInfo("Init Logger Complete");
        if (!_backup.empty()) SendLog(std::exchange(_backup, ""));
    };
    AuthenticationCallback* receiver = AuthenticationCallback::Create("InitComplete", complete);
    Native::CallPluggin("FBLogger", "Init", {}, receiver->object);
    _isInitialized = true;
}

// Leaves out entries without a text.
static std::string ArgumentsOf(std::initializer_list<std::pair<const char*, std::string>> entries,
                               const Json& parameters) {
    Json arguments = Json::NewMap();
    for (auto& [name, text] : entries)
        if (!text.empty()) arguments[name] = text;
    if (parameters.IsNull()) return arguments.Write();
    Json& texts = arguments["parameters"] = Json::NewMap();
    for (const JsonMember& parameter : parameters.Members())
        texts[parameter.key] =
            parameter.value.IsText() ? parameter.value.Text() : parameter.value.Write();
    return arguments.Write();
}

static void LogOrDefer(const char* line, std::string arguments) {
    if (Log::_isInitialized) {
        LogInfo(line);
        return SendLog(arguments);
    }
    LogInfo("Logger not Initialized. Running Init");
    Log::_backup = std::move(arguments);
    Log::Init();
}

void Log::LogFacebookPurchase(double logPurchase, const std::string& currency,
                              const Json& parameters) {
    LogOrDefer(
        "Logging FB Purchase",
        ArgumentsOf({{"logPurchase", Text(logPurchase)}, {"currency", currency}}, parameters));
}

void Log::LogFacebookAppEvent(const std::string& logEvent, std::optional<float> valueToSum,
                              const Json& parameters) {
    std::string value = valueToSum ? Text(*valueToSum) : "";
    LogOrDefer("Logging FB Event",
               ArgumentsOf({{"logEvent", logEvent}, {"valueToSum", value}}, parameters));
}

}  // namespace TorvaneNative
