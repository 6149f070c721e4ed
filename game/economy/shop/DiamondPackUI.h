// A pack of diamonds for real money, in the shop and in a stage.
#pragma once

#include "game/platform/IAPManager.h"

// Packs 1 to 6. The handler hears the backend's answer once the player has paid.
inline void BuyDiamondPack(int /*index*/, IAPManager::ResponseHandler) {}
