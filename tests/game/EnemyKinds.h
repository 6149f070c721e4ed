// Every kind of enemy that the game has: whoever adds one has it tested like the others.
#pragma once

#include <set>

#include "engine/Content.h"
#include "engine/Json.h"
#include "engine/SceneObject.h"
#include "game/enemies/core/EnemyBehavior.h"
#include "game/enemies/core/EnemyParameters.h"

inline std::vector<std::string> EnemyKinds() {
    std::set<int> known;
    for (const Json& row : (*Content::Read("backend", "EnemyParameters"))["Parameters"].Items())
        known.insert(row["ID"].Int());
    std::vector<std::string> kinds;
    for (const std::string& name : Content::Names("templates")) {
        const SceneObject* enemy = Original(TemplateNamed(name));
        if (!enemy || !enemy->Get<EnemyBehavior>()) continue;
        if (known.contains(enemy->Get<EnemyParameters>()->ID)) kinds.push_back(name);
    }
    return kinds;
}
