#include "game/items/DroppedItem.h"

#include "engine/Clock.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/rendering/Sprite.h"
#include "engine/sound/Sound.h"
#include "game/combat/Player.h"
#include "game/items/ItemManager.h"
#include "game/items/RarityLight.h"
#include "game/stage/GameControl.h"
#include "game/stage/LevelToMatrix.h"
#include "game/stage/StagePause.h"

DESCRIBE(DroppedItem, Component, _dropDistance, _dropLerpSpeed, _pickUpLerpSpeed, _heightCurve,
         _maxHeight, _itemBackground, _itemIcon)

void DroppedItem::OnFirstFrame() {
    if (item) {
        if (_itemBackground) _itemBackground->sprite = item->GetBackground();
        if (_itemIcon) _itemIcon->sprite = item->GetIcon();
        bool isBlueprint = dynamic_cast<ScrollItem*>(item.get());
        if (auto* ring = object->GetInChildren<RarityLight>())
            ring->Show(isBlueprint ? ItemRarity::RARE : item->_rarity);  // matches its background
    }
    StartRoutine(Drop());
}

static bool IsInArena(Vector3 position) {
    LevelToMatrix* grid = LevelToMatrix::Instance.Get();
    if (!grid || !grid->StartPosition) return false;
    Vector3 start = grid->StartPosition->Position(), end = grid->EndPosition->Position();
    return position.x >= start.x && position.x <= end.x && position.z >= start.z &&
           position.z <= end.z;
}

// Picks a random direction, but stays inside the arena.
Vector3 DroppedItem::ChooseLanding() {
    float angle = Chance().Range(0.0f, 360.0f);
    for (int i = 0;; ++i) {
        Vector3 direction = Quaternion::Euler(0, angle + 10 * float(i), 0) * Vector3::Forward();
        Vector3 landing = object->Position() + direction * _dropDistance;
        if (i == 36 || IsInArena(landing)) return landing;
    }
}

Routine DroppedItem::Drop() {
    Vector3 start = object->Position(), end = ChooseLanding();
    for (float progress = 0; progress < 1; progress += FrameTime() * _dropLerpSpeed) {
        Vector3 position = Lerp(start, end, progress);
        position.y = start.y + _heightCurve.At(progress) * _maxHeight;
        object->SetPosition(position);
        co_await NextFrame();
    }
    object->SetPosition({end.x, start.y, end.z});
    hasLanded = true;
    if (GameControl::Instance && GameControl::Instance->IsStageFinished()) OnPickUp();
}

void DroppedItem::OnPickUp() {
    if (std::exchange(_pickedUpAlready, true)) return;
    auto& loot = ItemManager::playthroughPickedUpLoot;
    if (item && std::ranges::find(loot, item) == loot.end()) loot.push_back(item);
    StartRoutine(PickUp());
}

Routine DroppedItem::PickUp() {
    while (!hasLanded) co_await NextFrame();
    co_await Seconds(1);
    Vector3 start = object->Position();
    for (float progress = 0; progress < 1;
         progress += IsStagePaused() ? 0 : FrameTime() * _pickUpLerpSpeed) {
        if (Player::Instance)
            object->SetPosition(Lerp(start, Player::Instance->object->Position(), progress));
        co_await NextFrame();
    }
    Sound::Play("Skill_Click");
    object->Destroy();
}
