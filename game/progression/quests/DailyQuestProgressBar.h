// A bar that claimed quests fill, with reward chests along it.
#pragma once

#include "engine/Component.h"
#include "game/backend/records/Profile.h"

class Animator;
class Image;
class Label;

class DailyQuestProgressBarChest : public Component {
public:
    void CheckForStatusUpdate(int claimedXP);
    void OnClick();
    void PrintData() const;

protected:
    void OnCreate() override;

private:
    const GamesparksData::DailyQuestProgressBarChest* FindProgress() const;

    int _chestID = 0, _xpToUnlock = 0;
    Ref<SceneObject> _collectedImage;
    Ref<Animator> _animator;
    Ref<Label> threshold;
};

class DailyQuestProgressBarControl : public Component {
public:
    void CalculateTotalXpBasedOnProgress();
    void PrintData() const;

private:
    Routine LerpFillAmount();

    std::vector<Ref<DailyQuestProgressBarChest>> _chests;
    Ref<Image> _fillBarImage;
    int _totalXP = 120;  // to fill the bar
    int TotalXpBasedOnProgress = 0;
    RoutineHandle filling;
};
