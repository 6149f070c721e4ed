// Brings the chapter map, on whose list it stands, back to the chosen chapter whenever the player
// changes the page.
#pragma once

#include "game/services/MonoAwakeSingleton.h"

class WorldScreenScrollControl : public MonoAwakeSingleton<WorldScreenScrollControl> {
public:
    void SetScroll();

protected:
    void OnFirstFrame() override;
};
