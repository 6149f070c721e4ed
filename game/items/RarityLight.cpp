#include "game/items/RarityLight.h"

#include "engine/SceneObject.h"
#include "engine/rendering/Shapes.h"
#include "game/items/ItemManager.h"

DESCRIBE(RarityLight, Component)

void RarityLight::Show(ItemRarity rarity) {
    for (Shape& shape : object->Get<Shapes>()->shapes)
        shape.color = ItemManager::RarityColor(rarity);
}
