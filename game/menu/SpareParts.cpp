// No scene of the game uses these: helpers for the menu's clips, maps and images.
#include "engine/Describe.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Rect.h"
#include "engine/rendering/Line.h"
#include "game/backend/GamesparksData.h"
#include "game/equipment/EquipmentScreen.h"
#include "game/items/ItemController.h"
#include "game/menu/TopBarUiNew.h"
#include "game/menu/map/ChapterPoint.h"
#include "game/menu/map/MapPathDot.h"
#include "game/menu/map/SplineController.h"
#include "game/menu/map/TilePathOnMap.h"
#include "game/services/PopupManager.h"
#include "game/skills/PowerUpControl.h"

class DeactivateAnimationEvent : public Component {
public:
    void AnimationEvent_Deactivate();
};

// Keeps facing backward in world space, however its parent rotates.
class LockRotation : public Component {
protected:
    void OnFrame() override;
};

// For clips that end by showing the player's new level.
class ProgressNumberAnimEvent : public Component {
public:
    void ProgressNumberAnim_Event();
};

// Keeps the equipment screen's figure active only while another object is.
class DeactivateIfScreenInactive : public Component {
protected:
    void OnFrame() override;

private:
    Ref<SceneObject> objectToCheck;
};

// Scales a flat map to the width of the canvas.
class MapAspectRatioScaler : public Component {
protected:
    void OnFirstFrame() override;

private:
    Routine Fit();

    Ref<Rect> mainCanvas, map;
};

// Replaces the stones of a road with a single line, for slow devices.
class MapPathOptimizer : public Component {
public:
    void PopulateLineRenderer();
};

// The first lesson on the chapter map: always unlocked and completed.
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

DESCRIBE(DeactivateAnimationEvent, Component, AnimationEvent_Deactivate)
DESCRIBE(LockRotation, Component)
DESCRIBE(ProgressNumberAnimEvent, Component, ProgressNumberAnim_Event)
DESCRIBE(DeactivateIfScreenInactive, Component, objectToCheck)
DESCRIBE(MapAspectRatioScaler, Component, mainCanvas, map)
DESCRIBE(MapPathOptimizer, Component, PopulateLineRenderer)
DESCRIBE(TutorialButton, ChapterPoint, PlayTutorial, CancelTutorialPopup)

void DeactivateAnimationEvent::AnimationEvent_Deactivate() {
    object->SetActive(false);
}

void LockRotation::OnFrame() {
    object->SetRotation(Quaternion::Look(-Vector3::Forward()));
}

void ProgressNumberAnimEvent::ProgressNumberAnim_Event() {
    if (TopBarUiNew::Instance)
        TopBarUiNew::Instance->LevelText->SetText(Text(GamesparksData::PlayerData.Level));
}

void DeactivateIfScreenInactive::OnFrame() {
    EquipmentScreen* equipment = EquipmentScreen::Instance.Get();
    if (!equipment || !equipment->itemController || !objectToCheck) return;
    SceneObject& figure = *equipment->itemController->object;
    if (figure.IsActiveSelf() != objectToCheck->IsActive())
        figure.SetActive(objectToCheck->IsActive());
}

void MapAspectRatioScaler::OnFirstFrame() {
    StartRoutine(Fit());
}

// The canvas adapts to the screen's shape in its own first frame.
Routine MapAspectRatioScaler::Fit() {
    co_await NextFrame();
    object->SetLocalScale(Vector3::One() * (mainCanvas->Width() / map->Width()));
}

void MapPathOptimizer::PopulateLineRenderer() {
    Line& line = *object->Get<Line>();
    line.isInWorld = true;
    line.points.clear();
    for (TilePathOnMap* stone : object->GetAllInChildren<TilePathOnMap>()) {
        line.points.push_back(stone->object->Position());
        stone->object->SetActive(false);
    }
}

void TutorialButton::ConfigurePath() {
    for (auto& dot : splineController->dots) {
        dot->Unlock();
        dot->image->SetNativeSize();
    }
}

// Refunds power-ups that were bought for the lesson.
void TutorialButton::CancelTutorialPopup() {
    PowerUpControl::Refund();
    PopupManager::Instance->HideAllPopups();
}
