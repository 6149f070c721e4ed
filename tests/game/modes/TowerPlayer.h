// Plays tower defence: builds wherever nobody is near, and shoots when there is nothing to build.
#pragma once

#include "game/modes/towers/Tower.h"
#include "game/modes/towers/TowerSpot.h"
#include "tests/game/ScriptedPlayer.h"

class TowerPlayer {
public:
    static float EnemyNear(Vector3 place) {
        float nearest = std::numeric_limits<float>::infinity();
        for (auto& [enemy, behavior] : GameControl::Instance->EnemyDictionary)
            if (enemy) nearest = std::min(nearest, Distance(enemy->Position(), place));
        return nearest;
    }
    static std::optional<Vector3> Build() {
        Player* hero = Player::Instance.Get();
        if (!hero || !GameControl::Instance || GameControl::Instance->EndStageFlag)
            return Vector3{};
        Vector3 place = hero->object->Position();
        if (hero->BuildingTower && EnemyNear(place) >= 2) return Vector3{};
        // Else it fights as it does elsewhere.
        constexpr size_t enough = 3;
        if (EnemyNear(place) < 2 || Scenes::FindAll<Tower>().size() >= enough) return {};
        TowerSpot* next = nullptr;
        float nearest = std::numeric_limits<float>::infinity();
        for (TowerSpot* spot : Scenes::FindAll<TowerSpot>()) {
            Vector3 there = spot->object->Position().Flat();
            float length = Ways::Find(place, there).Length();
            if (EnemyNear(there) < 4 || length >= nearest) continue;
            next = spot;
            nearest = length;
        }
        if (!next) return {};
        Vector3 there = next->object->Position().Flat();
        if (Distance(place, there) < 1.35f) return Vector3{};
        Way way = Ways::Find(place, there);
        return way.corners.size() > 1 ? way.corners[1] - place : there - place;
    }
};
