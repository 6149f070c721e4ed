// Shows items being fused into a better one, on top of the whole menu.
#pragma once

#include "engine/canvas/Image.h"
#include "game/items/Item.h"
#include "game/services/MonoAwakeSingleton.h"

class Animator;
class CanvasGroup;
class ItemStatLine;
class Label;

struct FuseUI {
    Ref<Image> Background, Icon;
    void Show(const Item& item) const;
};

class FuseScreenEffect : public MonoAwakeSingleton<FuseScreenEffect> {
public:
    void Open(const std::vector<std::shared_ptr<Item>>& items,
              const std::shared_ptr<Item>& resultItem);

private:
    void ShowGain(const EquipableItem& before, const EquipableItem& after);
    void CloseScreen();
    void ResetScreen();
    void AnimationCall_OnCloseScreen();

    Ref<Animator> _anim;
    Ref<SceneObject> _screenObject;
    std::vector<FuseUI> _iconImages;  // of the consumed items
    FuseUI _productImage;
    Ref<Label> _nameText, _descriptionText, _currentLevelText, _nextLevelText;
    Ref<ItemStatLine> mainStat;
    Ref<CanvasGroup> _screenUI;
};
