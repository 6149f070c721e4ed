// Brings the chapter map, on whose list it stands, to the first gift that waits there, else back to
// the chosen chapter, whenever the player opens it or changes the page.
#pragma once

#include "game/services/MonoAwakeSingleton.h"

class WorldScreenScrollControl : public MonoAwakeSingleton<WorldScreenScrollControl> {
public:
    void SetScroll();

protected:
    void OnFirstFrame() override;
};
