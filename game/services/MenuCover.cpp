#include "game/services/MenuCover.h"

#include "engine/Describe.h"
#include "engine/StartOver.h"
#include "game/GameSettings.h"

DESCRIBE(MenuCover, Component)
STARTS_OVER(MenuCover, IsMenuCovered)

void MenuCover::OnEnable() {
    IsMenuCovered.Hold(this);
    GameSettings::DisableMapDragAndTap.Hold(this);
}

void MenuCover::OnDisable() {
    IsMenuCovered.LetGo(this);
    GameSettings::DisableMapDragAndTap.LetGo(this);
}
