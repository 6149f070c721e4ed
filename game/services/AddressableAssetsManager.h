// Loads levels, cinematics and tutorial scenes by address, which is the scene's name.
#pragma once

#include "engine/Scenes.h"

class AddressableAssetsManager {
public:
    // Returns at once; the scene replaces the others once it is ready. An unknown address logs an
    // error and leaves the current scene in place.
    static void LoadSceneAsync(const std::string& address, LoadMode mode = LoadMode::Single) {
        Scenes::Load(address, mode);
    }
};
