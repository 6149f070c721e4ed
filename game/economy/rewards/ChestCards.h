// The contents of a chest: one large card, or several that fly out one after another.
#pragma once

#include "engine/Component.h"
#include "engine/Template.h"
#include "engine/canvas/Sprites.h"
#include "game/Enumerations.h"

class Image;
class Item;
class Label;

struct ChestItem {
    std::string Name, Description;
    ItemRarity Rarity{};
    SpriteName Icon;
};
ChestItem ChestCardOf(const Item& item);

class ChestSprite2 : public Component {
public:
    void SetData(const ChestItem& item);
    void SendAway() const;

private:
    Ref<Image> _background, _icon;
    Ref<Image> rays;  // behind a large card; the rarer the item, the larger they are
    Ref<Label> _name;
};

class ChestCards : public Component {
public:
    void Show(const std::vector<ChestItem>& items);
    void ShowRemainingAtOnce() { isHurried = true; }  // without pauses between cards
    void SendAway();                                  // to the equipment button
    void Clear();

private:
    Routine ShowGrid(std::vector<ChestItem> items);
    void AddCard(const ChestItem& item, Vector2 position, float scale);
    float GetMaxWidth() const;  // of a card
    void CheckContent(ContentReport& report) const override;

    Ref<ChestSprite2> _singleItem;
    Ref<Label> _description;

    Template<ChestSprite2> _chestSpritePrefab;
    Ref<SceneObject> _startPositionPoint;  // the centre of the first row
    Ref<SceneObject> source;               // the cards fly out of it
    int _maxSpriteSize = 240, _columeCount = 4;
    float _horizontalSpacing = 22, _verticalSpacing = 96;
    float interval = 0.08f;  // seconds between cards

    std::vector<Ref<ChestSprite2>> _chestSprites;
    bool isHurried = false;
};
