// Plays the runner. DodgeTraps() knows the timing of the traps, and gets as far as it can without
// being hit in the next seconds; Run() ignores them.
#pragma once

#include "game/level/traps/Arrows.h"
#include "game/level/traps/Mines.h"
#include "game/level/traps/Saw.h"
#include "game/level/traps/Spikes.h"
#include "tests/game/ScriptedPlayer.h"

class RunnerPlayer {
public:
    explicit RunnerPlayer(size_t reaction) : pending(reaction) {}

    std::optional<Vector3> DodgeTraps() {
        GameControl* stage = GameControl::Instance.Get();
        if (!Player::Instance || !stage || stage->IsPaused()) return {};
        WatchTraps();
        if (plan.empty()) {
            Vector3 position = Player::Instance->object->Position();
            for (Vector3 decided : pending) {
                Vector3 next = position + decided * (Speed / 60);
                if (CanReachGate(next)) position = next;
            }
            MakePlan(position);
        }
        pending.push_back(plan.front());
        plan.pop_front();
        pending.pop_front();
        return pending.back();
    }
    static std::optional<Vector3> Run() {
        if (!Player::Instance) return {};
        Vector3 position = Player::Instance->object->Position();
        NavPath path = Navigation::Find(position, Gate);
        return path.corners.size() > 1 ? path.corners[1] - position : Vector3::Forward();
    }

private:
    static constexpr Vector3 Gate{5.5f, 0, 9.5f};
    static constexpr float Speed = 4.6f, Radius = 0.45f;  // the hero's
    static constexpr float Step = 0.1f;                   // seconds
    static constexpr int Steps = 22, StepsPerPlan = 2, FramesInStep = 6;

    // ---- A fine grid of the floor: where the hero can stand, and how far the gate is ----

    static constexpr int Fine = 4, Width = 11 * Fine, Depth = 20 * Fine;
    static constexpr float Unreachable = 9999;

    static size_t SquareAt(Vector3 position) {
        int x = std::clamp(int(position.x * Fine), 0, Width - 1);
        return size_t(std::clamp(int((position.z + 10) * Fine), 0, Depth - 1) * Width + x);
    }
    static Vector3 MiddleOf(int square) {
        return Vector3{float(square % Width) + 0.5f, 0, float(square / Width) + 0.5f} / Fine -
               Vector3{0, 0, 10};
    }
    bool CanReachGate(Vector3 position) {
        int version = Navigation::Version();
        if (std::exchange(measuredVersion, version) != version) MeasureGateDistances();
        return gateDistances[SquareAt(position)] < Unreachable;
    }
    static bool IsFree(Vector3 position, const std::vector<Mine*>& mines) {
        auto touched = Physics::OverlapBox(position + Vector3{0, 0.12f, 0}, {0.35f, 0.05f, 0.35f});
        bool isWall = std::ranges::any_of(touched, [](Collider* other) {
            return !other->isTrigger && other->object->tag != "Player";
        });
        return !isWall && std::ranges::none_of(mines, [&](Mine* mine) {
            return Distance(mine->object->Position(), position) < 0.42f + Radius;
        });
    }
    void MeasureGateDistances() {
        std::vector<Mine*> mines = Scenes::FindAll<Mine>();
        gateDistances.assign(size_t(Width * Depth), Unreachable);
        std::deque<int> frontier{int(SquareAt(Gate))};
        gateDistances[SquareAt(Gate)] = 0;
        for (; !frontier.empty(); frontier.pop_front()) {
            int from = frontier.front();
            for (int next : {from - 1, from + 1, from - Width, from + Width}) {
                bool isInside =
                    next >= 0 && next < Width * Depth && std::abs(next % Width - from % Width) < 2;
                if (!isInside || gateDistances[size_t(next)] < Unreachable ||
                    !IsFree(MiddleOf(next), mines))
                    continue;
                gateDistances[size_t(next)] = gateDistances[size_t(from)] + 1;
                frontier.push_back(next);
            }
        }
    }

    // ---- The timing of the traps ----

    struct Beat {
        bool isOn = false;
        float since = 0;  // seconds since the last change
        void Watch(bool isOnNow) {
            since = std::exchange(isOn, isOnNow) == isOnNow ? since + 1.0f / 60 : 0;
        }
        // Returns the position in the cycle `time` seconds from now. A cycle begins when the trap
        // turns on.
        float At(float time, float onTime, float offTime) const {
            return std::fmod(since + time + (isOn ? 0 : onTime), onTime + offTime);
        }
    };
    struct Volley {
        float since = 0;
        Vector3 muzzle, velocity;
    };

    void WatchTraps() {
        for (auto* trap : Scenes::FindAll<SpikeMoving>()) spikes[trap].Watch(trap->IsUp());
        for (auto* totem : Scenes::FindAll<FireTotemSC>()) totems[totem].Watch(totem->IsFiring());
        for (Saw* saw : Scenes::FindAll<Saw>()) {
            auto& [position, isComing] = saws[saw];
            float previous = std::exchange(position, saw->object->Position().z);
            isComing = position < previous;
        }
        for (auto& [launcher, volley] : volleys) volley.since += 1.0f / 60;
        arrows.clear();
        for (Arrow* arrow : Scenes::FindAll<Arrow>()) {
            Vector3 position = arrow->object->Position(),
                    velocity = arrow->object->Forward() * arrow->Speed;
            arrows.push_back({position, velocity, ArrowReach});
            if (!arrow->HasStarted()) volleys[arrow->OwnerGO.Get()] = {0, position, velocity};
        }
        constexpr float interval = 2;
        for (auto& [launcher, volley] : volleys)
            for (float begins = interval - volley.since; begins < Steps * Step; begins += interval)
                arrows.push_back({volley.muzzle - volley.velocity * begins, volley.velocity,
                                  ArrowReach, begins});
    }
    static bool AreSpikesUp(const SpikeMoving& trap, const Beat& beat, float time) {
        constexpr float moving = 0.2f;
        float up = trap.TimeToShowSpikes + trap.TimeToStayUp + moving;
        float moment = beat.At(time, up, trap.TimeToStayDown + moving);
        return moment > trap.TimeToShowSpikes - 0.1f && moment < up + moving;
    }
    static bool Burns(const FireTotemSC& totem, const Beat& beat, float time) {
        float fire = totem.TimeForLittleFire + totem.TimeForFireIntervalAttack;
        float moment = beat.At(time, fire, totem.TimeWithoutFireIntervalAttack);
        return moment > totem.TimeForLittleFire - 0.1f && moment < fire + 0.1f;
    }
    static float PositionOf(const Saw& saw, std::pair<float, bool> seen, float time) {
        float one = saw.PositionOfFirstBase->Position().z,
              other = saw.PositionOfLastBase->Position().z;
        float low = std::min(one, other) - 0.15f, length = std::abs(one - other) + 0.3f;
        float way = seen.first - low;
        way = std::fmod((seen.second ? 2 * length - way : way) + saw.Speed * time, 2 * length);
        return low + std::min(way, 2 * length - way);
    }
    bool IsHit(Vector3 there, float time) const {
        auto isOn = [&](const Component& trap, float z, float halfWidth, float halfDepth) {
            return std::abs(trap.object->Position().x - there.x) < halfWidth + Radius &&
                   std::abs(z - there.z) < halfDepth + Radius;
        };
        for (auto& [trap, beat] : spikes)
            if (isOn(*trap, trap->object->Position().z, 0.42f, 0.42f) &&
                AreSpikesUp(*trap, beat, time))
                return true;
        constexpr float flame = 3.3f;  // reaches down the lane from its totem
        for (auto& [totem, beat] : totems)
            if (isOn(*totem, totem->object->Position().z - flame / 2, 0.35f, flame / 2) &&
                Burns(*totem, beat, time))
                return true;
        for (auto& [saw, seen] : saws)
            if (isOn(*saw, PositionOf(*saw, seen, time), 0.15f, 0.45f)) return true;
        return std::ranges::any_of(arrows, [&](auto& arrow) { return arrow.Hits(there, time); });
    }

    // ---- What to do next ----

    // Finds all places that can be reached unhurt, one time step after another, then traces the way
    // back from the best one.
    void MakePlan(Vector3 position) {
        struct Reached {
            Vector3 position, way;
            size_t previous;
        };
        std::vector<Vector3> directions{{}};
        for (int yaw = 0; yaw < 360; yaw += 45)
            directions.push_back(Quaternion::Euler(0, float(yaw), 0) * Vector3::Forward());
        std::vector<std::vector<Reached>> layers{{{position, {}, 0}}};
        bool reachesGate = false;
        while (!reachesGate && int(layers.size()) <= Steps) {
            float time = float(pending.size()) / 60 + float(layers.size()) * Step;
            std::vector<Reached> next;
            std::vector<bool> isVisited(size_t(Width * Depth));
            for (size_t from = 0; from < layers.back().size(); ++from)
                for (Vector3 way : directions) {
                    Vector3 there = layers.back()[from].position + way * (Speed * Step);
                    if (isVisited[SquareAt(there)] || !CanReachGate(there)) continue;
                    isVisited[SquareAt(there)] = true;
                    if (IsHit(there, time)) continue;
                    next.push_back({there, way, from});
                    reachesGate |= gateDistances[SquareAt(there)] == 0;
                }
            if (next.empty()) break;
            layers.push_back(std::move(next));
        }
        auto distanceLeft = [&](const Reached& end) {
            return gateDistances[SquareAt(end.position)];
        };
        auto best = std::ranges::min_element(layers.back(), {}, distanceLeft);
        std::vector<Vector3> steps;  // the last one first
        size_t at = size_t(best - layers.back().begin());
        for (; layers.size() > 1; layers.pop_back()) {
            steps.push_back(layers.back()[at].way);
            at = layers.back()[at].previous;
        }
        if (steps.empty()) steps.emplace_back();
        for (int step = 0; step < StepsPerPlan && !steps.empty(); ++step, steps.pop_back())
            plan.insert(plan.end(), FramesInStep, steps.back());
    }

    std::vector<float> gateDistances;
    int measuredVersion = -1;     // navmesh version of gateDistances
    std::deque<Vector3> pending;  // decided, but not yet carried out
    std::deque<Vector3> plan;     // one entry per frame

    static constexpr float ArrowReach = 0.2f + Radius;
    std::map<SpikeMoving*, Beat> spikes;
    std::map<FireTotemSC*, Beat> totems;
    std::map<Saw*, std::pair<float, bool>> saws;   // position, and whether it is approaching
    std::map<const SceneObject*, Volley> volleys;  // the last one of each launcher
    std::vector<Threat> arrows;                    // in flight, and those of the next volleys
};
