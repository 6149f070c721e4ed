// The loot of a run: coins, items picked up, and the rewards of an event. Shown on the pause screen
// and at the end of a run.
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

    void ShowAmmountText();  // called by an animation event: shows the doubled coins
};

class LootDisplay : public Component {
public:
    void Init();
    void UpdateCoinAmountUI();

private:
    LootUI* Add(const SpriteName& icon, const SpriteName& background, const std::string& text);
    void AddPickedUp();

    SpriteName coinIcon, coinGoldBackground;
    float scaleOfFew = 1;  // scale for up to three entries
    Template<LootUI> lootUIPrefab;
    Ref<SceneObject> content, consolation;  // consolation is shown if there is no loot
    Ref<LootUI> _coinslootUI;
};
