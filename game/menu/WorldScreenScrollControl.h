// Scrolls the chapter map to the first gift waiting there, or else to the selected chapter,
// whenever the player opens the map or changes the page.
#pragma once

#include "game/services/MonoAwakeSingleton.h"

class WorldScreenScrollControl : public MonoAwakeSingleton<WorldScreenScrollControl> {
public:
    void SetScroll();

protected:
    void OnFirstFrame() override;
};
