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
        std::optional<Vector3> way = Build(*hero);
        decided.push_back(way.value_or(Vector3{}));
        decided.pop_front();
        return way;
    }

private:
    static float DistanceToNearestEnemy(Vector3 place) {
        float nearest = std::numeric_limits<float>::infinity();
        for (auto& [enemy, behavior] : GameControl::Instance->EnemyDictionary)
            if (enemy) nearest = std::min(nearest, Distance(enemy->Position(), place));
        return nearest;
    }
    // Where the hero will be when the current decision takes effect.
    Vector3 Ahead(Vector3 place) const {
        constexpr float speed = 5.2f;
        for (Vector3 way : decided) place += way.Normalized() * (speed / 60);
        return place;
    }
    std::optional<Vector3> Build(const Player& hero) const {
        constexpr size_t enough = 3;
        Vector3 place = hero.object->Position();
        if (DistanceToNearestEnemy(place) < 2.6f) return {};  // dodges as in any other fight
        if (hero.BuildingTower) return Vector3{};
        if (Scenes::FindAll<Tower>().size() >= enough) return {};
        place = Ahead(place);
        std::optional<Vector3> next;
        float nearest = std::numeric_limits<float>::infinity();
        for (TowerSpot* spot : Scenes::FindAll<TowerSpot>()) {
            Vector3 there = spot->object->Position().Flat();
            float length = Navigation::Find(place, there).Length();
            if (DistanceToNearestEnemy(there) < 4 || length >= nearest) continue;
            next = there;
            nearest = length;
        }
        if (!next) return {};
        if (Distance(place, *next) < 1.35f) return Vector3{};
        NavPath path = Navigation::Find(place, *next);
        return path.corners.size() > 1 ? path.corners[1] - place : *next - place;
    }

    std::deque<Vector3> decided;  // not yet carried out
};
