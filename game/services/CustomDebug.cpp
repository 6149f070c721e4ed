#include "game/services/CustomDebug.h"

#include "engine/Log.h"

bool CustomDebug::ValidHashCode(const std::string& code) {
    return code.size() == 7 && code[0] == '#' &&
           code.find_first_not_of("0123456789abcdefABCDEF", 1) == std::string::npos;
}

void CustomDebug::Log(const std::string& message, const std::string& hashCode) {
    LogInfo("<color=", ValidHashCode(hashCode) ? hashCode : "gray", ">", message, "</color>");
}

void CustomDebug::Log(const std::string& message, Color color) {
    auto byte = [](float channel) { return RoundToInt(Clamp01(channel) * 255); };
    char code[8];
    std::snprintf(code, sizeof code, "#%02X%02X%02X", byte(color.r), byte(color.g), byte(color.b));
    Log(message, std::string(code));
}
