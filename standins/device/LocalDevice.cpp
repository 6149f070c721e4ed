#include "standins/device/LocalDevice.h"

#include <SDL2/SDL_misc.h>
#include <sys/utsname.h>

#include <filesystem>
#include <map>

#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/Developer.h"
#include "engine/Log.h"
#include "engine/Mailbox.h"
#include "engine/SceneObject.h"
#include "standins/device/Accounts.h"
#include "standins/device/DeviceDialog.h"

static std::string TextAt(const Values& values, size_t index) {
    const std::string* text = index < values.size() ? values[index].As<std::string>() : nullptr;
    return text ? *text : "";
}

// ---- the build ----

static std::string Configuration(const std::string& key) {
    if (key == "gamesparks_project") return Developer::isOn ? "development" : "live";
    if (key == "gamesparks_stage") return "live";
    if (key == "terms_page")
        return std::filesystem::absolute(Content::Folder() + "/pages/Terms.html").string();
    if (key == "privacy_page") return "file://" + Configuration("terms_page") + "#privacy";
    if (key == "support_address") return "support@vextarion.example";
    return "";
}

// ---- the plug-in's methods ----

static constexpr const char *Facebook = "Facebook", *Google = "Google";

static void Notify(Ref<SceneObject> receiver, const char* operation, const std::string& text) {
    Mailbox::Post([=] {
        if (receiver) Send(*receiver, operation, {text});
    });
}

LocalDevice::Method LocalDevice::FindMethod(const std::string& name) {
    using Device = LocalDevice;
    using Receiver = Ref<SceneObject>;
    static const std::map<std::string, Method> methods{
        {"GameConfigurationInfo.GetString",
         [](Device&, const Values& key, Receiver) -> Value {
             return Configuration(TextAt(key, 0));
         }},
        {"GameConfigurationInfo.GetVersionName",
         [](Device&, const Values&, Receiver) -> Value { return "1.0.0"; }},
        {"GameConfigurationInfo.GetVersionCode",
         [](Device&, const Values&, Receiver) -> Value { return 1; }},
        {"GameConfigurationInfo.GetPackageName",
         [](Device&, const Values&, Receiver) -> Value {
             return Developer::isOn ? "com.torvane.vextarion.dev" : "com.torvane.vextarion";
         }},
        {"GameConfigurationInfo.CanReadObb",
         [](Device&, const Values&, Receiver) -> Value { return true; }},
        {"Authentication.InitializeFacebook",
         [](Device&, const Values&, Receiver) -> Value { return {}; }},
        {"Authentication.Init",
         [](Device&, const Values&, Receiver receiver) -> Value {
             Notify(receiver, "OnAuthenticationCallback", "");
             return {};
         }},
        {"Authentication.printHashKey",  // only a signed package has one
         [](Device&, const Values&, Receiver) -> Value { return {}; }},
        {"Authentication.facebookLogin",
         [](Device& device, const Values&, Receiver receiver) {
             return device.SignIn(Facebook, receiver);
         }},
        {"Authentication.SignInToGooglePlay",
         [](Device& device, const Values&, Receiver receiver) {
             return device.SignIn(Google, receiver);
         }},
        {"Authentication.disconnectFromFacebook",
         [](Device&, const Values&, Receiver) -> Value {
             return Accounts::SignOut(Facebook), Value();
         }},
        {"Authentication.SignOutGooglePlay",
         [](Device&, const Values&, Receiver) -> Value {
             return Accounts::SignOut(Google), Value();
         }},
        {"Authentication.isAuthenticated",
         [](Device&, const Values&, Receiver) -> Value { return Accounts::IsSignedIn(Google); }},
        {"Authentication.GetUserName",
         [](Device&, const Values&, Receiver) -> Value { return Accounts::UserName(); }},
        {"Authentication.GetID",
         [](Device&, const Values&, Receiver) -> Value { return Accounts::AccountId(Google); }},
        {"PopupManager.ShowDialogPopup",
         [](Device& device, const Values& texts, Receiver receiver) {
             return device.ShowDialog(texts, {"OK", "NO"}, receiver, "OnPopUpCallback");
         }},
        {"PopupManager.ShowMessagePopup",
         [](Device& device, const Values& texts, Receiver receiver) {
             return device.ShowDialog(texts, {"OK"}, receiver, "OnPopUpCallback");
         }},
        {"PopupManager.ShowRatePopup",
         [](Device& device, const Values& texts, Receiver receiver) {
             return device.ShowDialog(texts, {"OK", "CLOSED", "NO"}, receiver, "OnRateUsCallback");
         }},
        {"PopupManager.OpenWebPage",
         [](Device& device, const Values& url, Receiver) -> Value {
             device.OpenLink(TextAt(url, 0));
             return {};
         }},
        {"PopupManager.OpenAppRatingPage",
         [](Device& device, const Values&, Receiver) -> Value {
             device.OpenLink(Configuration("store_page"));
             return {};
         }},
        {"FBLogger.Init",
         [](Device&, const Values&, Receiver receiver) -> Value {
             Notify(receiver, "OnAuthenticationCallback", "");
             return {};
         }},
        {"FBLogger.LogAppEvent",
         [](Device&, const Values& event, Receiver) -> Value {
             LogInfo("Advertiser: ", TextAt(event, 0));
             return {};
         }},
    };
    auto found = methods.find(name);
    if (found == methods.end()) throw DeviceError("this device has no method " + name);
    return found->second;
}

Value LocalDevice::Query(const std::string& className, const std::string& method,
                         const Values& arguments) {
    return FindMethod(className + "." + method)(*this, arguments, {});
}

void LocalDevice::Start(const std::string& className, const std::string& method,
                        const Values& arguments, Ref<SceneObject> receiver) {
    FindMethod(className + "." + method)(*this, arguments, receiver);
}

// ---- dialogs, sign-in and links ----

// `texts` holds the title, the message, and the labels of the buttons.
Value LocalDevice::ShowDialog(const Values& texts, std::vector<std::string> answers,
                              Ref<SceneObject> receiver, const char* operation) {
    Ask("DeviceDialog", texts, std::move(answers), [=](const std::string& answer) {
        if (receiver) Send(*receiver, operation, {answer});
    });
    return {};
}

void LocalDevice::Ask(const char* templateName, const Values& texts,
                      std::vector<std::string> answers,
                      std::function<void(const std::string&)> onAnswer) {
    LogInfo(TextAt(texts, 0), ": ", TextAt(texts, 1));
    std::vector<DeviceDialog::Choice> choices;
    for (size_t i = 0; i < answers.size(); ++i)
        choices.push_back({TextAt(texts, i + 2), answers[i]});
    DeviceDialog* dialog = DeviceDialog::Open(
        templateName,
        {TextAt(texts, 0), TextAt(texts, 1), std::move(choices), std::move(onAnswer)});
    std::optional<std::string> answer = ScriptedAnswer(answers[0]);
    if (dialog && answer) dialog->AutoAnswer(*answer, options.answerTime);
}

// Once signed in, the player isn't asked again.
Value LocalDevice::SignIn(const std::string& network, Ref<SceneObject> receiver) {
    auto end = [=](const std::string& answer) {
        if (answer == "OK")
            Notify(receiver, "OnAuthenticationCallback", Accounts::SignIn(network));
        else if (answer == "NO")
            Notify(receiver, "OnAuthenticationErrorCallback", network + " cannot be reached");
        else
            Notify(receiver, "OnAuthenticationFailedCallback", "cancelled");
    };
    if (Accounts::IsSignedIn(network))
        end("OK");
    else
        Ask("DeviceSignIn", {network}, {"OK", "CLOSED"}, end);
    return {};
}

std::optional<std::string> LocalDevice::ScriptedAnswer(const std::string& usual) {
    if (!options.isUnattended) return {};
    if (options.answers.empty()) return usual;
    std::string answer = options.answers.front();
    options.answers.erase(options.answers.begin());
    return answer;
}

void LocalDevice::OpenLink(const std::string& link) {
    LogInfo("Opening ", link);
    if (link.empty() || options.isUnattended) return;
    if (SDL_OpenURL(link.c_str()) != 0) LogWarning("No program found to open ", link);
}

DeviceDescription LocalDevice::Describe() const {
    utsname system{};
    uname(&system);
    return {.model = system.machine,
            .type = "Desktop",
            .name = system.nodename,
            .system = Text(system.sysname, " ", system.release)};
}
