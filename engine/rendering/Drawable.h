// Anything visible in the world: shapes, sprites, lines, trails, particles. Disabling it hides it.
#pragma once

#include "engine/Component.h"
#include "engine/rendering/Material.h"

class Drawable : public Component {
public:
    static const std::vector<Drawable*>& All();  // the active ones

    Material material;
    // Transparent things with a higher order are painted later; within an order, nearer ones are.
    int sortingOrder = 0;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    size_t index = 0;  // in the list of all
};
