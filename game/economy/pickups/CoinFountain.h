// Pours coins out where a boss has died.
#pragma once

#include "engine/Math.h"
#include "game/services/MonoAwakeSingleton.h"

class CoinFountain : public MonoAwakeSingleton<CoinFountain> {
public:
    void ActivateEffect(Vector3) {}
};
