// The screen on which an opened chest shows its cards.
#pragma once

#include <functional>

#include "engine/Component.h"
#include "engine/canvas/Sprites.h"
#include "game/Enumerations.h"

struct ChestItem {  // a card of the chest screen
    std::string Name, Description;
    ItemRarity Rarity{};
    SpriteName Icon;
};

class ChestControllerAlternate : public Component {
public:
    static inline Ref<ChestControllerAlternate> Instance;
    static inline std::function<void()> OnClose;  // each time
    bool IsScreenOpen = false;
    void ShowScreen(const std::vector<ChestItem>&) {}
    void SetChestType(ChestType) {}
    void CloseScreen() {}
};
