// Placed in the loading scene: waits for the backend's data, then opens the menu.
#pragma once

#include <string>

#include "engine/Component.h"
#include "engine/Event.h"

class DataLoader : public Component {
public:
    static inline bool DataLoadedSucessfully = false;
    static inline bool _dataLoadingAlreadyStartd = false;
    static inline Event<> OnLoaded;
    static inline std::string MenuScene = "MenuScene";  // opened once the data is loaded

    static void StartLoadingDataFromGamespakrs();
    static void LoadMenuScene();

protected:
    void OnFirstFrame() override { StartLoadingDataFromGamespakrs(); }
};
