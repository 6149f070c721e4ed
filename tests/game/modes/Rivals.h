// Two players against each other in last man standing or a duel. Each one's turns report how it
// ended for that player.
#pragma once

#include "engine/Random.h"
#include "engine/Text.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/PlayerParameters.h"
#include "game/modes/RivalControl.h"
#include "game/stage/DeathScreen.h"
#include "tests/game/ScriptedPlayer.h"
#include "tests/game/multiplayer/Together.h"

// Moves to where the two can see each other and shoots there, either on the move with short stops,
// or standing still.
class Duelist {
public:
    Duelist(bool standsStill, unsigned seed)
        : standsStill(standsStill), framesLeft(int(seed * 3)) {}

    std::optional<Vector3> operator()() {
        if (--framesLeft <= 0) Decide();
        decided.push_back(way);
        if (decided.size() > Reaction) decided.pop_front();
        return way;
    }

    static constexpr size_t Reaction = 15;  // frames

private:
    void Go(Vector3 newWay, int frames) {
        way = newWay.Normalized();
        framesLeft = frames;
    }
    void Decide() {
        Player* hero = Player::Instance.Get();
        GameControl* stage = GameControl::Instance.Get();
        if (!hero || !hero->ClossestEnemy || !stage || stage->IsPaused()) return Go({}, 1);
        constexpr float speed = 4.6f;
        Vector3 place = hero->object->Position(), other = hero->ClossestEnemy->Position();
        for (Vector3 step : decided) place += step * (speed / 60);  // where the hero will be then
        Vector3 towards = (other - place).Flat();
        if (Free(place, towards, 0.25f, AllWalls) < towards.Length()) {
            NavPath path = Navigation::Find(place, other);
            return Go(Towards(place, path.corners.size() > 1 ? path.corners[1] - place : towards),
                      6);
        }
        if (standsStill) return Go({}, 30);
        if (way != Vector3{}) return Go({}, 8);  // long enough for one shot
        side = ChooseSide(place, towards.Normalized());
        Go(side, 20);
    }

    // Picks the way that leads farthest across the rival's line of fire; rather onwards than back.
    Vector3 ChooseSide(Vector3 place, Vector3 towards) const {
        constexpr float length = 2;
        Vector3 best;
        float most = 0;
        for (int yaw = 0; yaw < 360; yaw += 45) {
            Vector3 way = Quaternion::Euler(0, float(yaw), 0) * Vector3::Forward();
            float across = Cross(way, towards).Length() * std::min(Free(place, way, 0.36f), length);
            float gain = across + 0.3f * Dot(way, side) - 0.2f * Dot(way, towards);
            if (gain <= most) continue;
            best = way;
            most = gain;
        }
        return best;
    }

    static float Free(Vector3 place, Vector3 way, float radius,
                      uint32_t walls = Obstacles | AllWalls) {
        auto wall =
            Physics::SphereCast(place + Vector3{0, radius + 0.05f, 0}, radius, way, FarAway, walls);
        return wall ? wall->distance : FarAway;
    }
    // Keys allow only eight directions, and cutting a corner would get the hero stuck.
    static Vector3 Towards(Vector3 place, Vector3 goal) {
        Vector3 best;
        float most = 0;
        for (int yaw = 0; yaw < 360; yaw += 45) {
            Vector3 way = Quaternion::Euler(0, float(yaw), 0) * Vector3::Forward();
            float gain = Dot(way, goal.Normalized());
            if (gain <= most || Free(place, way, 0.36f) < 0.25f) continue;
            best = way;
            most = gain;
        }
        return best;
    }

    const bool standsStill;
    std::deque<Vector3> decided;  // not yet carried out
    Vector3 way, side;
    int framesLeft;
};

inline void ReportOutcome(Together::Turn& now) {
    bool isLost = DeathScreen::Instance && DeathScreen::Instance->IsInitialized;
    auto* stage = dynamic_cast<RivalControl*>(GameControl::Instance.Get());
    bool isWon =
        stage && stage->HasStarted() && stage->RivalsLeft() == 0 && stage->IsStageFinished();
    if (isLost || isWon) now.told = isLost ? "lost" : "won";
}

// One player is sensible, the other one stands still and shoots.
inline Together::Plan Rivals(const char* room, int sensible, unsigned seed) {
    Together::Plan plan{{room}, {}, 420};
    plan.isPlayed = true;
    bool isDuel = std::string_view(room).starts_with("Duel");
    plan.turn = [=, isReady = false](Together::Turn& now) mutable {
        if (now.frame == 1) {
            Chance().Seed(seed * 2 + unsigned(now.player));
            now.hands.reaction = Duelist::Reaction;
            now.hands.standsStill = now.player != sensible;
            if (isDuel) now.hands.play = Duelist(now.player != sensible, seed);
            for (int id = 1; id < 100; ++id) GamesparksData::EnemyDataGS[id].XP = 10;
        }
        // Without the backend's table enemies are weaker than usual, so the hero gets less health.
        bool isFight =
            !isDuel && GameControl::Instance && GameControl::Instance->NumberOfEnemies > 0;
        if (isFight && !std::exchange(isReady, true)) {
            PlayerParameters& stats = *Player::Instance->Stats();
            stats.MaxHealth = stats.CurrentHP = RivalControl::Health * 6 / 10;
        }
        if (!now.told.empty()) return;
        ReportOutcome(now);
        if (!now.told.empty()) now.told += Text(now.frame / 60);
    };
    plan.ways[sensible] = Text(room, " won");
    plan.ways[1 - sensible] = Text(room, " lost");
    return plan;
}
