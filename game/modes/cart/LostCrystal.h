// A crystal that a hit has knocked off the cart. It lies there for some seconds; whoever steps on
// it sends it back.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

class PlayerParameters;

class LostCrystal : public Component {
public:
    void Fall(Vector3 place, int health);

protected:
    void OnFrame() override;

private:
    Routine Live(Vector3 place);
    Routine FlyTo(Vector3 place);
    Routine FlyToCart();
    PlayerParameters* FindFinder() const;

    int health = 0;        // what the cart gets back with it
    float seconds = 6;     // that it lies there
    float healing = 0.1f;  // of his whole health, for whoever finds it
    Ref<SceneObject> ring;
};
