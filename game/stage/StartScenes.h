// What stands in the scenes between the program's start and the menu.
#pragma once

#include <string>

#include "engine/Component.h"

// Which firm's picture the splash scene shows.
class SplashChanger : public Component {
public:
    void Show(bool isTorvane);

protected:
    void OnCreate() override;

private:
    Ref<SceneObject> TorvaneSplash, KelvixSplash;
};

// A first run goes to the menu at once: its tutorial begins there.
class SplashNoGamesparksControl : public Component {
protected:
    void OnFirstFrame() override;
};

// Prepares what the build and the last run decide about the next one.
class Initializer : public Component {
public:
    static void ReturnFromChallenge();  // the menu offers the player's own chapter again

protected:
    void OnFirstFrame() override;

private:
    std::string DevelopmentApplication, ProductionApplication;  // whose players meet
};

// A bar that tells how much of the game's tables has come.
class LoadingBar : public Component {
protected:
    void OnFrame() override;

private:
    Ref<class Image> fill;
};
