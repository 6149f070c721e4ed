// A chapter on the chapter map. The dots of the path to it show how far the player has come in it,
// and gifts wait beside them.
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
    static inline Ref<ChapterPoint> CurrentActivePoint;  // the chosen one

    int MainChapterID = 101;
    int PreviousChapterID = -1;  // which opens this one; below 0: none has to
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
    void InitializeChapterPoint() {}  // all chapters have been opened: the next menu shows it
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
    void TakeChapterData();
    float Progress(int stage) const;
    void Show(const SpriteName& picture);
    void ShowInfo();
    void Translate();

    Template<MapRewardUI> rewardPrefab;
    SpriteName activeSprite, unlockedSprite, lockedSprite;
    Ref<Image> _pointImage;
    Ref<Label> number;
    Ref<SceneObject> _RewardContainer;  // none: its own object
    std::vector<Vector3> giftPlaces;    // seen from their stages on the path
    int mainChapterTotalScenes = 0;
};
