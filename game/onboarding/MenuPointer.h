// How the menu's lessons point at things. The whole menu stays usable meanwhile.
#pragma once

#include <memory>
#include <set>
#include <string>

#include "engine/Component.h"

class CanvasGroup;
class Item;

// A target to point at while it is active and the player can see, press and afford it. Tabs are
// only pointed at from the home page: players who are on another page have found what they wanted.
class MenuPointer : public Component {
public:
    Ref<SceneObject> target;

    bool IsDue() const;
};

// Points the MenuPointer on the same object at `item`, or else at the first one in the inventory.
class AncorToUIItem : public Component {
public:
    std::shared_ptr<Item> item;

protected:
    void OnFrame() override;
};

// The single hand shared by all pointers next to it. It covers the target of the first one that is
// due, and dims everything else until the player taps the screen.
class PointingHand : public Component {
public:
    Ref<SceneObject> target;
    bool IsShown() const;

protected:
    void OnLateFrame() override;

private:
    const MenuPointer* Choose() const;
    void PointAt(const MenuPointer& pointer);
    void CoverTarget();

    Ref<CanvasGroup> group, dimness;
    Ref<SceneObject> side;  // holds the hand, and mirrors it at the edge of the screen
    bool isDim = false;

    static inline std::set<std::string> known;  // pointers shown since the game started
};
