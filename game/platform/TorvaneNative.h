// The device and the build, as the game sees them.
#pragma once

#include <functional>
#include <string>

#include "game/Enumerations.h"

namespace TorvaneNative {

// Players have the live game; whoever starts it with --developer gets the one with the cheats.
inline constexpr const char* LiveApplication = "com.torvane.vextarion";
inline constexpr const char* DevelopmentApplication = "com.torvane.vextarion.dev";

class Native {
public:
    static std::string GetConfiguration(const std::string& key);  // of the build; "" if unknown
    static std::string GetPackageName();
    static std::string GetVersionName();
    static std::string GetPlatformName();
    static bool IsBetaBuild();
    static void OpenStorePage();
};

// Accounts elsewhere. This device knows none.
class Authentication {
public:
    using Callback = std::function<void(bool isConnected, const std::string& accessToken)>;
    static void Connect(Callback callback, ConnectToServiceType service);
};

// Messages of the device itself. They go to the log, where nobody presses their buttons.
class Popups {
public:
    static void ShowMessage(const std::string& title, const std::string& message,
                            const std::string& okButton,
                            std::function<void(MessageResponse)> responseCallback);
};

}  // namespace TorvaneNative
