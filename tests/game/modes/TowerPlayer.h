// Plays tower defence: builds up to three towers where no enemy is near, and otherwise shoots.
#pragma once

#include <deque>

#include "game/modes/towers/Tower.h"
#include "game/modes/towers/TowerSpot.h"
#include "tests/game/ScriptedPlayer.h"

class TowerPlayer {
public:
    explicit TowerPlayer(size_t reaction) : decided(reaction) {}

    std::optional<Vector3> Play() {
        Player* hero = Player::Instance.Get();
        if (!hero || !GameControl::Instance || GameControl::Instance->IsPaused()) return {};
        std::optional<Vector3> direction = Build(*hero);
        decided.push_back(direction.value_or(Vector3{}));
        decided.pop_front();
        return direction;
    }

private:
    static float DistanceToNearestEnemy(Vector3 position) {
        float nearest = std::numeric_limits<float>::infinity();
        for (auto& [enemy, behavior] : GameControl::Instance->EnemyDictionary)
            if (enemy) nearest = std::min(nearest, Distance(enemy->Position(), position));
        return nearest;
    }
    // Where the hero will be when the current decision takes effect.
    Vector3 Ahead(Vector3 position) const {
        constexpr float speed = 5.2f;
        for (Vector3 direction : decided) position += direction.Normalized() * (speed / 60);
        return position;
    }
    std::optional<Vector3> Build(const Player& hero) const {
        constexpr size_t maxTowers = 3;
        Vector3 position = hero.object->Position();
        if (DistanceToNearestEnemy(position) < 2.6f) return {};  // dodges as in any other fight
        if (hero.BuildingTower) return Vector3{};
        if (Scenes::FindAll<Tower>().size() >= maxTowers) return {};
        position = Ahead(position);
        std::optional<Vector3> next;
        float nearest = std::numeric_limits<float>::infinity();
        for (TowerSpot* spot : Scenes::FindAll<TowerSpot>()) {
            Vector3 there = spot->object->Position().Flat();
            float length = Navigation::Find(position, there).Length();
            if (DistanceToNearestEnemy(there) < 4 || length >= nearest) continue;
            next = there;
            nearest = length;
        }
        if (!next) return {};
        if (Distance(position, *next) < 1.35f) return Vector3{};
        NavPath path = Navigation::Find(position, *next);
        return path.corners.size() > 1 ? path.corners[1] - position : *next - position;
    }

    std::deque<Vector3> decided;  // not yet carried out
};
