// How the menu's lessons point at something. Whatever they point at, everything goes on reacting.
#pragma once

#include <set>
#include <string>

#include "engine/Component.h"

class CanvasGroup;
class Item;

// Something to point at, as long as it is active and the player can see, press and pay it. Only
// the home page leads to others: whoever looks at something else has found what he wanted.
class MenuPointer : public Component {
public:
    Ref<SceneObject> target;

    bool IsDue() const;
};

// Lets the pointer beside it point at an item: the chosen one, or else the first of the bag.
class AncorToUIItem : public Component {
public:
    std::shared_ptr<Item> item;

protected:
    void OnFrame() override;
};

// The one hand that all pointers beside it share. It lies on the target of the first that is due,
// and dims all else until the player touches the screen.
class PointingHand : public Component {
public:
    Ref<SceneObject> target;
    bool IsShown() const;

protected:
    void OnLateFrame() override;

private:
    const MenuPointer* Choose() const;
    void Take(const MenuPointer& pointer);
    void LieOnTarget();

    Ref<CanvasGroup> group, dimness;
    Ref<SceneObject> side;  // holds the hand, and turns it over where it would leave the screen
    bool isDim = false;

    static inline std::set<std::string> known;  // has been pointed out since the game began
};
