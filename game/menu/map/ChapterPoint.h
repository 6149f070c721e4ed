// A chapter on the chapter map. The dots on the path to it show the player's progress, with gifts
// beside them.
#pragma once

#include <vector>

#include "engine/Component.h"
#include "engine/Template.h"
#include "engine/canvas/Sprites.h"
#include "engine/canvas/Touches.h"
#include "game/backend/records/Chapter.h"

class Image;
class Label;
class MapRewardUI;
class SplineController;

class ChapterPoint : public Component, public PointerClickReceiver {
public:
    static inline Ref<ChapterPoint> CurrentActivePoint;  // the selected one

    int MainChapterID = 101;
    int PreviousChapterID = -1;  // has to be finished to unlock this one; below 0: none
    bool Available = false;
    bool AvailableAlways = false, AvailableNever = false;
    GamesparksData::Chapter Chapter, PreviousChapter;
    Ref<SplineController> splineController;
    std::vector<Ref<SceneObject>> pathObjects;  // its gifts

    virtual void ConfigurePath();
    virtual void ConfigureMapRewards();
    virtual void ActivatePoint();
    virtual void DisplayMainChapterHighscore();
    virtual void DeactivatePoint();
    void OnPointerClick(const PointerEvent& pointer) override;
    void InitializeChapterPoint() {}  // not needed: new chapters appear when the menu loads
    void DestroyPath();

protected:
    virtual void Start();
    virtual void ConfigurePoint();
    virtual bool CheckAvailability() const;
    virtual void ActivateChapter() {}

    void OnFirstFrame() override { Start(); }
    void OnEnable() override;
    void OnDisable() override;

private:
    void CopyChapterData();
    float Progress(int stage) const;
    void Show(const SpriteName& picture);
    void ShowInfo();
    void Translate();

    Template<MapRewardUI> rewardPrefab;
    SpriteName activeSprite, unlockedSprite, lockedSprite;
    Ref<Image> _pointImage;
    Ref<Label> number;
    Ref<SceneObject> _RewardContainer;  // defaults to its own object
    std::vector<Vector3> giftOffsets;   // from the gifts' positions on the path
    int mainChapterTotalScenes = 0;
};
