// Holds the splash picture until everything is ready for loading the player's data.
#pragma once

#include <map>
#include <string>

#include "engine/Component.h"

class SplashScreenInitializer : public Component {
public:
    // What must be ready. "Gamesparks" and "Firebase" are also told by those who start them.
    static inline std::map<std::string, bool> InitializeDict;

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    static void Refresh();
};
