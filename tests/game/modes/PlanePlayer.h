// Flies the plane: dodges whatever is about to hit it, and otherwise lines up with an enemy that it
// can shoot, flying ones first.
#pragma once

#include "game/combat/Arena.h"
#include "game/modes/plane/GameControlQuarnWing.h"
#include "tests/game/ScriptedPlayer.h"

class PlanePlayer {
public:
    explicit PlanePlayer(size_t reaction) : decided(reaction) {}

    std::optional<Vector3> Fly() {
        GameControlQuarnWing* stage = GameControlQuarnWing::MyInstance.Get();
        if (!Player::Instance || !stage || stage->IsPaused() || !stage->IsFlying()) return {};
        if (--left <= 0) Decide(*stage);
        decided.push_back(way);
        decided.pop_front();
        return way;
    }

private:
    static constexpr float Speed = 10, Ahead = 0.9f;
    static constexpr int FramesInStep = 6;

    void Decide(const GameControlQuarnWing& stage) {
        left = FramesInStep;
        Vector3 place = Player::Instance->object->Position();
        for (Vector3 step : decided) place += step * (Speed / 60);
        place = Field().Clamp(place);
        std::vector<Threat> threats = FindThreats(stage);
        std::vector<Vector3> ways{{}};
        for (int yaw = 0; yaw < 360; yaw += 45)
            ways.push_back(Quaternion::Euler(0, float(yaw), 0) * Vector3::Forward());
        Vector3 goal = Goal(stage, place);
        auto cost = [&](Vector3 there) {
            Vector3 away = there - goal;
            return std::abs(away.x) + 0.3f * std::abs(away.z);
        };
        float least = std::numeric_limits<float>::infinity();
        for (Vector3 next : ways) {
            float sum = cost(Field().Clamp(place + next * (Speed * FramesInStep / 60))) +
                        10 * DangerOf(next, threats, place);
            if (sum >= least) continue;
            least = sum;
            way = next;
        }
    }
    static Area Field() { return Arena(0, 0, 0, 5); }
    float DangerOf(Vector3 next, const std::vector<Threat>& threats, Vector3 place) const {
        constexpr float breadth = 0.4f;  // wider than the hero
        float sum = 0, delay = float(decided.size()) / 60;
        for (float time = 0; time < Ahead; time += 0.05f) {
            // The plane flies there for a moment, and then stays.
            Vector3 there = Field().Clamp(place + next * (Speed * std::min(time, 0.3f)));
            for (Threat threat : threats) {
                threat.reach += breadth;
                sum += threat.Hits(there, time + delay) ? 1 : 0;
            }
        }
        return sum;
    }
    static Vector3 Goal(const GameControlQuarnWing& stage, Vector3 place) {
        Vector3 goal{5.5f, 0, -31};
        float least = std::numeric_limits<float>::infinity();
        for (auto& [object, enemy] : stage.EnemyDictionary) {
            if (!object || !object->IsActive()) continue;
            Vector3 there = object->Position();
            bool isOnGround = object->layer == Parameters::EnemyLayer;
            bool canBeHit = there.z > place.z + 2 && (!isOnGround || there.z < -19);
            float cost = std::abs(there.x - place.x) + (isOnGround ? 20 : 0);
            if (!canBeHit || cost >= least) continue;
            least = cost;
            goal.x = there.x;
        }
        return goal;
    }

    std::deque<Vector3> decided;  // not yet carried out
    Vector3 way;
    int left = 0;  // frames until the next decision
};
