// The physics layers: numbers 0 to 31, some of them named, and which pairs never touch
// (layers.json).
#pragma once

#include <cstdint>
#include <string_view>

int LayerNamed(std::string_view name);  // -1 for none
uint32_t LayersTouching(int layer);     // a mask of the layers that can touch this one
inline bool LayersTouch(int a, int b) {
    return LayersTouching(a) >> (b & 31) & 1;
}

// A mask for queries: LayerMask(Layer1, Layer2).
template <class... Layers>
constexpr uint32_t LayerMask(Layers... layers) {
    return ((1u << layers) | ... | 0u);
}
