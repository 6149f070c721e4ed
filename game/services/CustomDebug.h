// Log lines in colours of their own.
#pragma once

#include <string>

#include "engine/Math.h"

class CustomDebug {
public:
    static void Log(const std::string& message, Color color);
    static void Log(const std::string& message,
                    const std::string& hashCode);  // "#ddffaa"; else grey
    static bool ValidHashCode(const std::string& code);
};
