// A crystal that a hit has knocked off the cart. It stays on the ground for some seconds; a player
// who steps on it sends it back.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

class PlayerParameters;

class LostCrystal : public Component {
public:
    void Fall(Vector3 target, int health);

protected:
    void OnFrame() override;

private:
    Routine Live(Vector3 target);
    Routine FlyTo(Vector3 target);
    Routine FlyToCart();
    PlayerParameters* FindCollector() const;

    int health = 0;        // returned to the cart with it
    float seconds = 6;     // until it disappears
    float healing = 0.1f;  // fraction of full health restored to the player who fetches it
    Ref<SceneObject> ring;
};
