#include "game/menu/map/MapController.h"

#include "engine/Describe.h"
#include "engine/Scenes.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Rect.h"
#include "game/GameSettings.h"
#include "game/menu/WorldScreenScrollControl.h"
#include "game/menu/map/ChapterMenuInfo.h"
#include "game/menu/map/ChapterPoint.h"
#include "game/menu/map/MapCharacterPicture.h"
#include "game/services/ScreenControl.h"

DESCRIBE(MapController, Component, roll, rolledUp)
DESCRIBE(ChapterMenuInfo, Component, chapterName, chapterProgress)
DESCRIBE(MapCharacterPicture, Component, _image)

static constexpr int FirstPoint = 101;

void MapController::OnFirstFrame() {
    fullHeight = roll->Height();
    object->Get<CustomScreen>()->shown.Add(this, &MapController::ShowChosen);
    StartRoutine(ChooseFirst());
}

Routine MapController::ChooseFirst() {
    co_await NextFrame();
    if (ChapterPoint::CurrentActivePoint) co_return;
    for (ChapterPoint* point : Scenes::FindAll<ChapterPoint>())
        if (point->MainChapterID == FirstPoint) co_return point->ActivatePoint();
}

// The chapter may have been picked elsewhere in the meantime.
void MapController::ShowChosen() {
    for (ChapterPoint* point : Scenes::FindAll<ChapterPoint>())
        if (point->Chapter.ChapterID == GameSettings::ChapterToPlayID) point->ActivatePoint();
    if (WorldScreenScrollControl::Instance) WorldScreenScrollControl::Instance->SetScroll();
}

void MapController::OnLateFrame() {
    float shown = object->Get<CanvasGroup>()->opacity;
    roll->SetHeight(Lerp(rolledUp, fullHeight, shown * (2 - shown)));
}
