// Levels, cinematics and tutorial scenes are loaded by their address, which is the scene's name.
#pragma once

#include "engine/Scenes.h"

class AddressableAssetsManager {
public:
    // Returns at once; the scene replaces the others when it is ready. An address that does not
    // exist leaves the present scene in place and one error in the log.
    static void LoadSceneAsync(const std::string& address, LoadMode mode = LoadMode::Single) {
        Scenes::Load(address, mode);
    }
};
