// Whatever can be seen in the world: shapes, sprites, lines, trails, particles. Disabling it hides
// it.
#pragma once

#include "engine/Component.h"
#include "engine/picture/Material.h"

class Drawn : public Component {
public:
    static const std::vector<Drawn*>& All();  // the active ones

    Material material;
    // See-through things with a higher one are painted later; else the nearer ones are.
    int sortingOrder = 0;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    size_t place = 0;  // in the list of all
};
