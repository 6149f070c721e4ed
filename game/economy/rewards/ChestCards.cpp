#include "game/economy/rewards/ChestCards.h"

#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/canvas/CanvasMotion.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Rect.h"
#include "engine/sound/Sound.h"
#include "game/items/ItemManager.h"
#include "game/menu/TopBarUiNew.h"
#include "game/services/LocalizationController.h"

DESCRIBE(ChestSprite2, Component, _background, _icon, rays, _name)
DESCRIBE(ChestCards, Component, _singleItem, _description, _chestSpritePrefab, _startPositionPoint,
         source, _maxSpriteSize, _columeCount, _horizontalSpacing, _verticalSpacing, interval)

ChestItem ChestCardOf(const Item& item) {
    std::string key = "Item_" + item.LocalizationID + "_Description";
    return {item.Name(), LocalizationController::GetSingleText(key), item._rarity, item.GetIcon()};
}

void ChestSprite2::SetData(const ChestItem& item) {
    _background->sprite = ItemManager::RarityBackground(item.Rarity);
    _icon->sprite = item.Icon;
    _name->SetText(item.Name);
    Color light = ItemManager::NameColor(item.Rarity);
    _name->color = light;
    if (!rays) return;
    float rarity = float(item.Rarity);
    rays->color = light.WithAlpha(std::min(0.3f + 0.2f * rarity, 1.0f));
    rays->object->SetLocalScale(Vector3::One() * (1 + 0.2f * rarity));
}

void ChestSprite2::SendAway() const {
    if (TopBarUiNew::Instance)
        TopBarUiNew::Instance->SendToEquipment(*_icon->object, _icon->sprite);
}

void ChestCards::CheckContent(ContentReport& report) const {
    report.Check(_maxSpriteSize > 0 && _columeCount > 0,
                 "_maxSpriteSize and _columeCount must be above 0");
}

void ChestCards::Show(const std::vector<ChestItem>& items) {
    Clear();
    if (items.size() != 1) {
        StartRoutine(ShowGrid(items));
        return;
    }
    _singleItem->SetData(items[0]);
    _description->SetText(items[0].Description);
    _singleItem->object->SetActive(true);
    CanvasMotion::Grow(*_singleItem->object);
}

void ChestCards::SendAway() {
    for (ChestSprite2* card : object->GetAllInChildren<ChestSprite2>()) card->SendAway();
}

void ChestCards::Clear() {
    StopAllRoutines();
    isHurried = false;
    _singleItem->object->SetActive(false);
    for (auto& card : _chestSprites) card->object->Destroy();
    _chestSprites.clear();
}

float ChestCards::GetMaxWidth() const {
    float width = Rect::Of(*object)->Width() - _horizontalSpacing * float(_columeCount + 1);
    return std::min(width / float(_columeCount), float(_maxSpriteSize));
}

Routine ChestCards::ShowGrid(std::vector<ChestItem> items) {
    int count = int(items.size()), columns = count <= 6 ? 3 : _columeCount;
    float size = GetMaxWidth(), scale = size / float(_maxSpriteSize);
    float columnWidth = size + _horizontalSpacing, rowHeight = size + _verticalSpacing * scale;
    Vector2 start = Rect::Of(*_startPositionPoint)->Offset();
    for (int i = 0; i < count; ++i) {
        int row = i / columns, inRow = std::min(columns, count - row * columns);
        float column = float(i % columns) - float(inRow - 1) / 2;
        AddCard(items[size_t(i)], start + Vector2{column * columnWidth, float(row) * -rowHeight},
                scale);
        if (!isHurried) co_await Seconds(interval);
    }
}

void ChestCards::AddCard(const ChestItem& item, Vector2 position, float scale) {
    ChestSprite2* card = Create(_chestSpritePrefab, object);
    card->SetData(item);
    card->object->SetLocalScale({scale, scale, 1});
    Rect::Of(*card->object)->SetOffset(position);
    CanvasMotion::FlyFrom(*card->object, *source);
    SoundOptions higherEachTime;
    higherEachTime.pitch = 1 + 0.06f * float(_chestSprites.size());
    Sound::Play("Text_Bubble", higherEachTime);
    _chestSprites.push_back(card);
}
