// Holds the splash screen until everything is ready to load the player's data.
#pragma once

#include <map>
#include <string>

#include "engine/Component.h"

class SplashScreenInitializer : public Component {
public:
    // What must be ready. "Gamesparks" and "Firebase" are also set by the code that starts them.
    static inline std::map<std::string, bool> InitializeDict;

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    static void Refresh();
};
