#include "game/menu/PageLock.h"

#include "engine/Describe.h"
#include "engine/Scenes.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/menu/ScreenLockTip.h"
#include "game/menu/ScreenScroll.h"

DESCRIBE(PageLock, Component, level, tip)

void PageLock::OnFirstFrame() {
    if (IsSignedIn() && GamesparksData::PlayerData.Level >= level) return;
    tip->SetLevel(level);
    object->SetActive(false);
}

void PageLock::OpenAll() {
    for (PageLock* lock : Scenes::FindAll<PageLock>(true)) lock->object->SetActive(true);
    if (ScreenScroll::Instance) ScreenScroll::Instance->SetupScreens();
}
