// What must be ready before the splash screen goes.
#pragma once

#include <map>
#include <string>

class SplashScreenInitializer {
public:
    static inline std::map<std::string, bool> InitializeDict;
};
