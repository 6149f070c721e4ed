// Finds the character that a touched collider belongs to.
#pragma once

class Collider;
class PlayerBehavior;

PlayerBehavior* OwningPlayer(const Collider& collider);  // hero, other player or bot; else null
PlayerBehavior* OwningHuman(const Collider& collider);   // hero or other player; else null
bool IsHero(const Collider& collider);                   // the local hero
bool IsWallOrDoor(const Collider& collider);
