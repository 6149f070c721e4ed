// The first lesson on the chapter map: always open, and done.
#pragma once

#include "game/menu/map/ChapterPoint.h"

class TutorialButton : public ChapterPoint {
public:
    void ConfigurePath() override;
    void ConfigureMapRewards() override {}
    void PlayTutorial() {}
    void CancelTutorialPopup();

protected:
    void Start() override {}
    bool CheckAvailability() const override { return true; }
    void ActivateChapter() override {}
};
