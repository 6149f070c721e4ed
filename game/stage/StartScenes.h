// Components of the scenes between the program's start and the menu.
#pragma once

#include <string>

#include "engine/Component.h"

// Chooses whose logo the splash scene shows.
class SplashChanger : public Component {
public:
    void Show(bool isTorvane);

protected:
    void OnCreate() override;

private:
    Ref<SceneObject> TorvaneSplash, KelvixSplash;
};

// On the first launch, goes straight to the menu, where the tutorial begins.
class SplashNoGamesparksControl : public Component {
protected:
    void OnFirstFrame() override;
};

// Applies settings that depend on the build and on the last run.
class Initializer : public Component {
public:
    static void ReturnFromChallenge();  // selects the player's own chapter again

protected:
    void OnFirstFrame() override;

private:
    std::string DevelopmentApplication, ProductionApplication;  // players of the same one can meet
};

// A bar that shows how much of the game's tables has been loaded.
class LoadingBar : public Component {
protected:
    void OnFrame() override;

private:
    Ref<class Image> fill;
};
