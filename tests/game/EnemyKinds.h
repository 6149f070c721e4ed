// Every kind of enemy that thinks: whoever adds one has it tested like the others.
#pragma once

#include "engine/Content.h"
#include "engine/SceneObject.h"
#include "engine/trees/BehaviourTree.h"
#include "game/combat/Parameters.h"
#include "game/enemies/core/EnemyBehavior.h"

inline std::vector<std::string> EnemyKinds() {
    std::vector<std::string> kinds;
    for (const std::string& name : Content::Names("templates")) {
        const EnemyBehavior* enemy = Original(TemplateNamed<EnemyBehavior>(name));
        if (enemy && enemy->object->Get<BehaviourTree>()) kinds.push_back(name);
    }
    return kinds;
}

// Every boss, the one that lets others fight for it too.
inline std::vector<std::string> Bosses() {
    std::vector<std::string> bosses;
    for (const std::string& name : Content::Names("templates")) {
        const EnemyBehavior* boss = Original(TemplateNamed<EnemyBehavior>(name));
        bool isBoss = boss && boss->object->layer == Parameters::BossLayer;
        if (isBoss) bosses.push_back(name);
    }
    return bosses;
}
