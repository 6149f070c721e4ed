#include "game/platform/SendMail.h"

#include "engine/Describe.h"
#include "engine/Text.h"
#include "engine/services/DeviceService.h"
#include "game/backend/GamesparksData.h"
#include "game/platform/TorvaneNative.h"

DESCRIBE(SendMail, Component, EmailUs)

std::string SendMail::MyEscapeURL(const std::string& text) {
    static constexpr char digits[] = "0123456789abcdef";
    std::string escaped;
    for (unsigned char c : text) {
        bool isPlain = c < 128 && (std::isalnum(c) || std::string_view("-_.!*()").find(char(c)) !=
                                                          std::string_view::npos);
        if (isPlain)
            escaped += char(c);
        else
            escaped += {'%', digits[c / 16], digits[c % 16]};
    }
    return escaped;
}

void SendMail::EmailUs() {
    DeviceDescription device;
    if (DeviceService::Instance) device = DeviceService::Instance->Describe();
    std::string body = "Please Enter your message here\n\n";
    for (const std::string& line : std::initializer_list<std::string>{
             "________", "Please Do Not Modify This", "Device Model: " + device.model,
             "Device Type: " + device.type, "Device Name:" + device.name, "OS: " + device.system,
             "OS ver: version", "Name: Guest", "User ID: " + GamesparksData::PlayerID,
             "db ver: 1.0.0", "client ver: 1.0.0", "env: live", "fb: no", "tf: no", "________"})
        body += "\n\n" + line;
    using TorvaneNative::Native;
    Native::OpenLink(Text("mailto:", Native::GetConfiguration("support_address"),
                          "?subject=", MyEscapeURL("FEEDBACK/SUGGESTION - Vextarion"),
                          "&body=", MyEscapeURL(body)));
}
