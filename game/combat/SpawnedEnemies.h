// Enemies that other enemies spawn during a fight: fragments of dead ones, eggs, swarms. In shared
// runs, only templates named by a field of the spawner, or of its eggs, can be spawned. Enemies
// that spawn others when they die must override `SpawnsOnDeath`.
#pragma once

#include "engine/Template.h"
#include "engine/Value.h"

class EnemyBehavior;

// Creates the enemy on all clients; may only be called by the client that runs the fight. Set
// anything special about the new enemy right afterwards, then call JoinFight.
EnemyBehavior* CreateEnemy(const Template<>& kind, Vector3 position, Quaternion rotation = {});

// Gives the enemy a health bar and adds it to the stage's enemies, once; the stage can't end until
// it is dead. `mirrorCall` is called on the other client's copy and has to make it join there, too:
// "JoinRemote" does only that.
void JoinFight(EnemyBehavior& enemy, const char* mirrorCall = nullptr, const Values& values = {});
