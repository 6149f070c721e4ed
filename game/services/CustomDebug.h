// Logs messages in colour.
#pragma once

#include <string>

#include "engine/Math.h"

class CustomDebug {
public:
    static void Log(const std::string& message, Color color);
    static void Log(const std::string& message,
                    const std::string& hashCode);  // like "#ddffaa"; otherwise grey
    static bool ValidHashCode(const std::string& code);
};
