// Enemies that others bring into a running fight: pieces of the dead, eggs, swarms. In shared runs
// these can be only those that a template field of the others, or of their eggs, names.
// Whoever leaves them in death says so by `LeavesOthers`.
#pragma once

#include "engine/Template.h"
#include "engine/Value.h"

class EnemyBehavior;

// On all clients, by the one that runs the fight. Right after it set what is special about the new
// one, and let it join.
EnemyBehavior* CreateEnemy(const Template<>& kind, Vector3 place, Quaternion rotation = {});

// Gives it a health bar and counts it, once; the stage does not end without it. The other client
// hears `mirrorCall` on the new enemy, and has its own copy join there: "JoinRemote" does only
// that.
void JoinFight(EnemyBehavior& newborn, const char* mirrorCall = nullptr, const Values& values = {});
