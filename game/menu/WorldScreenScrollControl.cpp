#include "game/menu/WorldScreenScrollControl.h"

#include "game/menu/ManualScroll.h"
#include "game/menu/NavigationControl.h"
#include "game/menu/map/ChapterPoint.h"
#include "game/services/MenuTutorialEventController.h"

DESCRIBE(WorldScreenScrollControl, Component)

void WorldScreenScrollControl::OnFirstFrame() {
    if (NavigationControl::Instance &&
        MenuTutorialEventController::GetTutorialStatus("PlayButton") > 1)
        NavigationControl::Instance->OnActiveScreenChange.Add(this,
                                                              &WorldScreenScrollControl::SetScroll);
}

void WorldScreenScrollControl::SetScroll() {
    if (ChapterPoint::CurrentActivePoint)
        object->Get<ManualScroll>()->ScrollToInstant(*ChapterPoint::CurrentActivePoint->object);
}
