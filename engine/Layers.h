// The physics layers: numbers 0 to 31, some with names, and which of them never touch
// (layers.json).
#pragma once

#include <cstdint>
#include <string_view>

int LayerNamed(std::string_view name);  // -1 for none
bool LayersTouch(int a, int b);

// A mask for queries: LayerMask(Layer1, Layer2).
template <class... Layers>
constexpr uint32_t LayerMask(Layers... layers) {
    return ((1u << layers) | ... | 0u);
}
