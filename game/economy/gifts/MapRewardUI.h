// A gift beside the path on the chapter map: locked, ready, or taken and about to disappear.
#pragma once

#include "engine/Component.h"
#include "engine/canvas/Sprites.h"
#include "game/backend/records/Levels.h"

class Image;
class Label;

class MapRewardUI : public Component {
public:
    ChapterRewards reward;
    bool available = false;  // the player has got this far; false for gifts taken earlier

    void SetAvailability(bool isAvailable);
    void SetTextData(int reachStage, const std::string& chapterOrderNum);
    void OnClick();

protected:
    void OnFirstFrame() override { Refresh(); }
    void OnEnable() override;
    void OnDisable() override;

private:
    void Refresh();
    void Translate();
    Routine Vanish();

    Ref<Label> reachText, rewardCountText;
    Ref<Image> image;
    SpriteName activeSprite = "Chest", pickedUpSprite = "ChestEmpty",
               unavailableSprite = "ChestLocked";
    Ref<SceneObject> _Glow, _FlashFlare;

    int _reachStage = 0;
    std::string _chapterOrderNum;
};
