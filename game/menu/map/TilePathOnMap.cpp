#include "game/menu/map/TilePathOnMap.h"

#include "engine/Describe.h"
#include "engine/rendering/Drawable.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"

DESCRIBE(TilePathOnMap, Component, _mySprite)

void TilePathOnMap::OnFirstFrame() {
    if (!IsSignedIn()) return;
    bool isClosed = GamesparksData::PlayerData.MapProgress.Chapter < TileOrderNumber - 1;
    _mySprite->material.color.a = isClosed ? 0.5f : 1;
}
