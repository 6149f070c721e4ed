// Pauses a fight for a moment and describes what didn't stop.
#pragma once

#include "engine/rendering/ParticleEffect.h"
#include "game/combat/Projectile.h"
#include "tests/game/Room.h"

// The positions of all visible parts of the enemies, except particles, and of all projectiles.
inline std::vector<Vector3> VisiblePositions(const Room& room) {
    std::vector<Vector3> positions;
    for (auto& [object, enemy] : room.Stage().EnemyDictionary)
        if (object)
            for (Drawable* part : object->GetAllInChildren<Drawable>())
                if (!part->As<ParticleEffect>()) positions.push_back(part->object->Position());
    for (Projectile* shot : Scenes::FindAll<Projectile>())
        positions.push_back(shot->object->Position());
    return positions;
}

inline int64_t CountAttackers(const Room& room) {
    return std::ranges::count_if(room.Stage().EnemyDictionary, [](const auto& entry) {
        return entry.first && entry.second->StartAttacking;
    });
}

inline std::string CheckPause(const Room& room, bool isLevelUp) {
    room.Pause(true, !isLevelUp);
    int64_t attackers = CountAttackers(room);
    room.Run(0.3f);  // enemies that have just been hit still slide
    std::vector<Vector3> before = VisiblePositions(room);
    int health = room.HeroHealth();
    room.Run(1);
    std::vector<Vector3> after = VisiblePositions(room);
    bool isSame = before.size() == after.size();
    for (size_t i = 0; isSame && i < before.size(); ++i)
        isSame = Distance(before[i], after[i]) <= 0.05f;
    std::string faults;
    if (!isSame) faults += " moves in a pause";
    if (room.HeroHealth() < health) faults += " hurts in a pause";
    if (CountAttackers(room) > attackers) faults += " begins an attack in a pause";
    room.Pause(false, true);
    return faults;
}
