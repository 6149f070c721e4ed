// Finds the character that a touched collider belongs to.
#pragma once

class Collider;
class PlayerBehavior;

PlayerBehavior* PlayerBehind(const Collider& collider);  // hero, other player or bot; else null
PlayerBehavior* HumanBehind(const Collider& collider);   // hero or other player; else null
bool IsHero(const Collider& collider);                   // the local hero
bool IsWallOrDoor(const Collider& collider);
