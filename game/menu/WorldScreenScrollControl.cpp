#include "game/menu/WorldScreenScrollControl.h"

#include "engine/Scenes.h"
#include "game/economy/gifts/MapRewardUI.h"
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
    auto* map = object->Get<ManualScroll>();
    for (const MapRewardUI* gift : Scenes::FindAll<MapRewardUI>())
        if (gift->available && !gift->reward.taken) return map->ScrollToInstant(*gift->object);
    if (ChapterPoint::CurrentActivePoint)
        map->ScrollToInstant(*ChapterPoint::CurrentActivePoint->object);
}
