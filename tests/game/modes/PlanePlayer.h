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
        if (--framesLeft <= 0) Decide(*stage);
        decided.push_back(direction);
        decided.pop_front();
        return direction;
    }

private:
    static constexpr float Speed = 10, LookAhead = 0.9f;
    static constexpr int FramesInStep = 6;

    void Decide(const GameControlQuarnWing& stage) {
        framesLeft = FramesInStep;
        Vector3 position = Player::Instance->object->Position();
        for (Vector3 step : decided) position += step * (Speed / 60);
        position = Field().Clamp(position);
        std::vector<Threat> threats = FindThreats(stage);
        std::vector<Vector3> directions{{}};
        for (int yaw = 0; yaw < 360; yaw += 45)
            directions.push_back(Quaternion::Euler(0, float(yaw), 0) * Vector3::Forward());
        Vector3 goal = Goal(stage, position);
        auto cost = [&](Vector3 there) {
            Vector3 away = there - goal;
            return std::abs(away.x) + 0.3f * std::abs(away.z);
        };
        float lowest = std::numeric_limits<float>::infinity();
        for (Vector3 next : directions) {
            float sum = cost(Field().Clamp(position + next * (Speed * FramesInStep / 60))) +
                        10 * DangerOf(next, threats, position);
            if (sum >= lowest) continue;
            lowest = sum;
            direction = next;
        }
    }
    static Area Field() { return Arena(0, 0, 0, 5); }
    float DangerOf(Vector3 next, const std::vector<Threat>& threats, Vector3 position) const {
        constexpr float margin = 0.4f;  // the plane is wider than the hero on foot
        float sum = 0, delay = float(decided.size()) / 60;
        for (float time = 0; time < LookAhead; time += 0.05f) {
            // The plane flies there for a moment, and then stays.
            Vector3 there = Field().Clamp(position + next * (Speed * std::min(time, 0.3f)));
            for (Threat threat : threats) {
                threat.reach += margin;
                sum += threat.Hits(there, time + delay) ? 1 : 0;
            }
        }
        return sum;
    }
    static Vector3 Goal(const GameControlQuarnWing& stage, Vector3 position) {
        Vector3 goal{5.5f, 0, -31};
        float lowest = std::numeric_limits<float>::infinity();
        for (auto& [object, enemy] : stage.EnemyDictionary) {
            if (!object || !object->IsActive()) continue;
            Vector3 there = object->Position();
            bool isOnGround = object->layer == Parameters::EnemyLayer;
            bool canBeHit = there.z > position.z + 2 && (!isOnGround || there.z < -19);
            float cost = std::abs(there.x - position.x) + (isOnGround ? 20 : 0);
            if (!canBeHit || cost >= lowest) continue;
            lowest = cost;
            goal.x = there.x;
        }
        return goal;
    }

    std::deque<Vector3> decided;  // not yet carried out
    Vector3 direction;
    int framesLeft = 0;  // until the next decision
};
