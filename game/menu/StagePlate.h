// The chapter that Play starts, and the player's progress in it.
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
    bool showsRunChapter = false;  // keeps the run's chapter, even if Play moves on to the next one
    int shown = 0, shownBest = 0;
};
