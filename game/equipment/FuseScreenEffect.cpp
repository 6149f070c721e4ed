#include "game/equipment/FuseScreenEffect.h"

#include "engine/Describe.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Label.h"
#include "engine/sound/Sound.h"
#include "game/equipment/ItemPanelController.h"
#include "game/items/ItemManager.h"

DESCRIBE(FuseUI, void, Background, Icon)
DESCRIBE(FuseScreenEffect, Component, _anim, _screenObject, _iconImages, _productImage, _nameText,
         _descriptionText, _currentLevelText, _nextLevelText, mainStat, _screenUI, CloseScreen,
         ResetScreen, AnimationCall_OnCloseScreen)

void FuseUI::Show(const Item& item) const {
    Background->sprite = item.GetBackground();
    Icon->sprite = item.GetIcon();
}

// Lists the stats that only the new item has, one per line.
static std::string NewStats(const EquipableItem& before, const EquipableItem& after) {
    std::string lines;
    for (const ItemStatStruct& stat : after.itemStats) {
        bool isOld = std::ranges::any_of(before.itemStats, [&](auto& oldStat) {
            return oldStat.selClass == stat.selClass && oldStat.selMethod == stat.selMethod;
        });
        if (isOld || stat.hiddenStat) continue;
        lines += (lines.empty() ? "" : "\n") + stat.desc;
    }
    return lines;
}

void FuseScreenEffect::ShowGain(const EquipableItem& before, const EquipableItem& after) {
    _currentLevelText->SetText(Text(ItemManager::MaxLevel(before._rarity)));
    _nextLevelText->SetText(Text(ItemManager::MaxLevel(after._rarity)));
    _descriptionText->SetText(NewStats(before, after));
    const ItemStatStruct *oldStat = before.BaseStat(), *newStat = after.BaseStat();
    mainStat->object->SetActive(oldStat && newStat);
    if (!oldStat || !newStat) return;
    float gain = newStat->ValueAt(after.itemLevel) - oldStat->ValueAt(after.itemLevel);
    mainStat->Show(newStat->desc, Text("+", RoundToInt(gain)));
}

void FuseScreenEffect::Open(const std::vector<std::shared_ptr<Item>>& items,
                            const std::shared_ptr<Item>& resultItem) {
    for (size_t i = 0; i < std::min(items.size(), _iconImages.size()); ++i)
        _iconImages[i].Show(*items[i]);
    _productImage.Show(*resultItem);
    _nameText->SetText(resultItem->Name());
    _nameText->color = ItemManager::NameColor(resultItem->_rarity);
    resultItem->InitStatInfos();
    if (!items.empty())
        ShowGain(static_cast<const EquipableItem&>(*items[0]),
                 static_cast<const EquipableItem&>(*resultItem));
    _screenUI->opacity = 0;  // so that the tap that opened the screen can't close it too
    _anim->SetTrigger(_screenObject->IsActive() ? "Open" : "OpenScreen");
    Sound::Play("LevelUp");
    _screenObject->SetActive(true);
}

void FuseScreenEffect::ResetScreen() {
    _anim->SetTrigger("Hide");
}

void FuseScreenEffect::CloseScreen() {
    if (_screenUI->opacity > 0.9f) _anim->SetTrigger("Close");
}

void FuseScreenEffect::AnimationCall_OnCloseScreen() {
    _screenObject->SetActive(false);
}
