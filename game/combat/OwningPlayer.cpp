#include "game/combat/OwningPlayer.h"

#include "engine/SceneObject.h"
#include "engine/physics/Collider.h"
#include "game/combat/Parameters.h"
#include "game/combat/PlayerBehavior.h"

bool IsHero(const Collider& collider) {
    return collider.object->tag == "Player";
}

PlayerBehavior* OwningHuman(const Collider& collider) {
    bool isHuman = IsHero(collider) || collider.object->tag == "FakePlayer";
    return isHuman ? collider.object->GetInParents<PlayerBehavior>() : nullptr;
}

PlayerBehavior* OwningPlayer(const Collider& collider) {
    bool isBot = collider.object->tag == "PlayerCoopFake";
    return isBot ? collider.object->GetInParents<PlayerBehavior>() : OwningHuman(collider);
}

bool IsWallOrDoor(const Collider& collider) {
    int layer = collider.object->layer;
    return layer == Parameters::WallLayer || layer == Parameters::StaticWallLayer ||
           collider.object->tag == "Door";
}
