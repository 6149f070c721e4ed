// The chapter that Play opens, and how far the player has come in it.
#pragma once

#include "engine/Component.h"

class Image;
class Label;

class StagePlate : public Component {
protected:
    void OnFirstFrame() override { Show(); }
    void OnFrame() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void Show();

    Ref<Label> chapter, best;
    Ref<Image> bar;
    bool isOfRun = false;  // stays with the run's chapter, whichever Play opens after it
    int shown = 0, shownBest = 0;
};
