// What a run has brought: its coins, what was picked up, and an event's rewards. The pause screen
// and the screens at a run's end show it.
#pragma once

#include "engine/Component.h"
#include "engine/Template.h"
#include "engine/canvas/Sprites.h"

class Animator;
class Image;
class Label;

class LootUI : public Component {
public:
    Ref<Image> image, imageBackground;
    Ref<Label> valueText;
    Ref<class Animator> Animator;

    void ShowAmmountText();  // of the coins, once they have been doubled
};

class LootDisplay : public Component {
public:
    void Init();
    void UpdateCoinAmountUI();

private:
    LootUI* Add(const SpriteName& icon, const SpriteName& background, const std::string& text);
    void AddPickedUp();

    SpriteName coinIcon, coinGoldBackground;
    float scaleOfFew = 1;  // how large up to three things stand
    Template<LootUI> lootUIPrefab;
    Ref<SceneObject> content, consolation;  // which stands where there is nothing
    Ref<LootUI> _coinslootUI;
};
