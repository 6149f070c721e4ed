// Stands in the scene that waits until the backend's data are there, and then opens the menu.
#pragma once

#include <string>

#include "engine/Component.h"
#include "engine/Event.h"

class DataLoader : public Component {
public:
    static inline bool DataLoadedSucessfully = false;
    static inline bool _dataLoadingAlreadyStartd = false;
    static inline Event<> OnLoaded;
    static inline std::string MenuScene = "MenuScene";  // opens once the data are there

    static void StartLoadingDataFromGamespakrs();
    static void LoadMenuScene();

protected:
    void OnFirstFrame() override { StartLoadingDataFromGamespakrs(); }
};
