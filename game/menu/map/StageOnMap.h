// A chapter on the stage map. A tap selects it, if the player has unlocked it.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "game/menu/map/WorldOnMap.h"

class Drawable;
class Label;

class StageOnMap : public Component {
public:
    StageData StageInfoData;  // set by the world that creates it

    void OnStageClicked();
    StageState State() const { return _currentStageState; }

    static StageOnMap* Of(int orderNumber);  // null if the map has none

protected:
    int Order() const override { return -10; }  // the camera starts at the selected one
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void Show(StageState state);
    void UpdateSize();
    Routine ShakeLock();
    void ShowUnlockHint() const;
    void Select();

    Ref<Label> _stageNumberText;
    Ref<SceneObject> _lockSprite;
    Ref<Drawable> _mySprite;
    Color _selectedStageSprite, _playableStageSprite, _lockedStageSprite;
    int _orderNumber = 0;
    bool _stageEnable = false;
    StageState _currentStageState = StageState::Locked;
};
