#include "game/items/LootDisplay.h"

#include "engine/Log.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/sound/Sound.h"
#include "game/items/ItemManager.h"
#include "game/stage/GameControl.h"
#include "game/stage/ResourcesManager.h"

DESCRIBE(LootUI, Component, image, imageBackground, valueText, Animator, ShowAmmountText)
DESCRIBE(LootDisplay, Component, coinIcon, coinGoldBackground, scaleOfFew, lootUIPrefab, content,
         consolation)

void LootUI::ShowAmmountText() {
    valueText->SetText(Text("x", 2 * GameControl::Instance->CoinsCollected));
    Sound::Play("CollectReward");
}

void LootDisplay::Init() {
    if (!content) return LogError("CONTENT NULL");
    if (!ResourcesManager::Instance) return LogError("Resources manager NULL");
    if (!GameControl::Instance) return LogError("Game control NULL");
    for (SceneObject* entry : content->Children()) entry->Destroy();
    const GameControl& stage = *GameControl::Instance;
    int coins = stage.CoinsEarned();
    if (coins > 0) _coinslootUI = Add(coinIcon, coinGoldBackground, Text("x", coins));
    AddPickedUp();
    for (const LootUIData& reward : stage.lootRewards)
        Add(reward.ImageSprite, reward.BackgroundSprite, reward.ValueText);
    bool hasAny =
        coins > 0 || !stage.lootRewards.empty() || !ItemManager::playthroughPickedUpLoot.empty();
    if (consolation) consolation->SetActive(!hasAny);
    bool areFew = content->GetAllInChildren<LootUI>().size() <= 3;
    content->SetLocalScale(Vector3::One() * (areFew ? scaleOfFew : 1));
}

// Items of the same kind share an entry.
void LootDisplay::AddPickedUp() {
    std::vector<std::pair<const Item*, int>> kinds;
    for (auto& item : ItemManager::playthroughPickedUpLoot) {
        auto kind = std::ranges::find_if(
            kinds, [&](const auto& known) { return known.first->Equals(*item); });
        if (kind == kinds.end()) kind = kinds.insert(kinds.end(), {item.get(), 0});
        const auto* scroll = dynamic_cast<const ScrollItem*>(item.get());
        kind->second += scroll ? scroll->count : 1;
    }
    for (auto& [item, amount] : kinds)
        Add(item->GetIcon(), item->GetBackground(), Text("x", amount));
}

LootUI* LootDisplay::Add(const SpriteName& icon, const SpriteName& background,
                         const std::string& text) {
    LootUI* entry = Create(lootUIPrefab, content.Get());
    entry->image->sprite = icon;
    entry->imageBackground->sprite = background ? background : SpriteName("ItemCommon");
    entry->valueText->SetText(text);
    return entry;
}

void LootDisplay::UpdateCoinAmountUI() {
    if (_coinslootUI) _coinslootUI->Animator->SetEnabled(true);
}
