// Who stands behind a collider that was touched.
#pragma once

class Collider;
class PlayerBehavior;

PlayerBehavior* PlayerBehind(const Collider& collider);  // hero, the other player, the bot; or null
PlayerBehavior* HumanBehind(const Collider& collider);   // not the bot
bool IsHero(const Collider& collider);                   // the local one
bool IsWallOrDoor(const Collider& collider);
