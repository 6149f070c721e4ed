// Every kind of enemy that thinks: whoever adds one has it tested like the others.
#pragma once

#include "engine/Content.h"
#include "engine/SceneObject.h"
#include "engine/trees/BehaviourTree.h"
#include "game/enemies/core/EnemyBehavior.h"

inline std::vector<std::string> EnemyKinds() {
    std::vector<std::string> kinds;
    for (const std::string& name : Content::Names("templates")) {
        const EnemyBehavior* enemy = Original(TemplateNamed<EnemyBehavior>(name));
        if (enemy && enemy->object->Get<BehaviourTree>()) kinds.push_back(name);
    }
    return kinds;
}
