#include "engine/Layers.h"

#include <array>

#include "engine/Content.h"

static constexpr int Count = 32;

static std::array<uint32_t, Count> ReadTouching() {
    std::array<uint32_t, Count> touching;
    touching.fill(~0u);
    const Json* layers = Content::Read("", "layers");
    if (!layers) return touching;
    for (const Json& pair : (*layers)["apart"].Items()) {
        unsigned a = pair.At(0).Int() & 31, b = pair.At(1).Int() & 31;
        touching[a] &= ~(1u << b);
        touching[b] &= ~(1u << a);
    }
    return touching;
}

int LayerNamed(std::string_view name) {
    const Json* layers = Content::Read("", "layers");
    return layers ? (*layers)["names"][name].Int(-1) : -1;
}

uint32_t LayersTouching(int layer) {
    static const std::array<uint32_t, Count> touching = ReadTouching();
    return touching[layer & 31];
}
