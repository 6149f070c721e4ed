// Every kind of enemy with a behaviour tree, and every boss, so that new ones are tested
// automatically. KIND=Beety in front of the test command selects only that kind.
#pragma once

#include <cstdlib>

#include "engine/Content.h"
#include "engine/SceneObject.h"
#include "engine/Template.h"
#include "engine/trees/BehaviourTree.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/Parameters.h"

template <class Test>
std::vector<std::string> FilterEnemyKinds(Test&& isWanted) {
    std::vector<std::string> names = Content::Names("templates"), kinds;
    if (const char* only = std::getenv("KIND")) names = {only};
    for (const std::string& name : names) {
        const EnemyBehavior* enemy = Original(TemplateNamed<EnemyBehavior>(name));
        if (!enemy && names.size() == 1) throw std::runtime_error(name + " is no enemy");
        if (enemy && isWanted(*enemy)) kinds.push_back(name);
    }
    return kinds;
}

inline std::vector<std::string> EnemyKinds() {
    return FilterEnemyKinds([](auto& enemy) {
        bool fights = enemy.object->tag == "Enemy" || enemy.object->layer == Parameters::BossLayer;
        return fights && enemy.object->template Get<BehaviourTree>();
    });
}

// Includes the boss without a behaviour tree, which lets others fight for it.
inline std::vector<std::string> Bosses() {
    return FilterEnemyKinds(
        [](auto& enemy) { return enemy.object->layer == Parameters::BossLayer; });
}
