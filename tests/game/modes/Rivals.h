// Two players against each other in last man standing or a duel. Each client reports whether its
// own player has won or lost, and after how many seconds.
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
        decided.push_back(direction);
        if (decided.size() > Reaction) decided.pop_front();
        return direction;
    }

    static constexpr size_t Reaction = 15;  // frames

private:
    void Go(Vector3 newDirection, int frames) {
        direction = newDirection.Normalized();
        framesLeft = frames;
    }
    void Decide() {
        Player* hero = Player::Instance.Get();
        GameControl* stage = GameControl::Instance.Get();
        if (!hero || !hero->ClossestEnemy || !stage || stage->IsPaused()) return Go({}, 1);
        constexpr float speed = 4.6f;
        Vector3 position = hero->object->Position(), other = hero->ClossestEnemy->Position();
        for (Vector3 step : decided) position += step * (speed / 60);  // where these steps lead
        Vector3 towards = (other - position).Flat();
        if (FreeDistance(position, towards, 0.25f, AllWalls) < towards.Length()) {
            NavPath path = Navigation::Find(position, other);
            return Go(
                Towards(position, path.corners.size() > 1 ? path.corners[1] - position : towards),
                6);
        }
        if (standsStill) return Go({}, 30);
        if (direction != Vector3{}) return Go({}, 8);  // long enough for one shot
        side = ChooseSide(position, towards.Normalized());
        Go(side, 20);
    }

    // Picks the direction that leads farthest across the rival's line of fire. Prefers to keep
    // going the same way, and away from the rival.
    Vector3 ChooseSide(Vector3 position, Vector3 towards) const {
        constexpr float length = 2;
        Vector3 best;
        float bestGain = 0;
        for (int yaw = 0; yaw < 360; yaw += 45) {
            Vector3 direction = Quaternion::Euler(0, float(yaw), 0) * Vector3::Forward();
            float across = Cross(direction, towards).Length() *
                           std::min(FreeDistance(position, direction, 0.36f), length);
            float gain = across + 0.3f * Dot(direction, side) - 0.2f * Dot(direction, towards);
            if (gain <= bestGain) continue;
            best = direction;
            bestGain = gain;
        }
        return best;
    }

    static float FreeDistance(Vector3 position, Vector3 direction, float radius,
                              uint32_t walls = Obstacles | AllWalls) {
        auto wall = Physics::SphereCast(position + Vector3{0, radius + 0.05f, 0}, radius, direction,
                                        FarAway, walls);
        return wall ? wall->distance : FarAway;
    }
    // Keys allow only eight directions, and cutting a corner would get the hero stuck.
    static Vector3 Towards(Vector3 position, Vector3 goal) {
        Vector3 best;
        float bestGain = 0;
        for (int yaw = 0; yaw < 360; yaw += 45) {
            Vector3 direction = Quaternion::Euler(0, float(yaw), 0) * Vector3::Forward();
            float gain = Dot(direction, goal.Normalized());
            if (gain <= bestGain || FreeDistance(position, direction, 0.36f) < 0.25f) continue;
            best = direction;
            bestGain = gain;
        }
        return best;
    }

    const bool standsStill;
    std::deque<Vector3> decided;  // not yet carried out
    Vector3 direction, side;
    int framesLeft;
};

inline void ReportOutcome(Together::Turn& now) {
    bool isLost = DeathScreen::Instance && DeathScreen::Instance->IsInitialized;
    auto* stage = dynamic_cast<RivalControl*>(GameControl::Instance.Get());
    bool isWon =
        stage && stage->HasStarted() && stage->RivalsLeft() == 0 && stage->IsStageFinished();
    if (isLost || isWon) now.report = isLost ? "lost" : "won";
}

// One player is sensible, the other one stands still and shoots.
inline Together::Plan Rivals(const char* room, int sensible, unsigned seed) {
    Together::Plan plan{{room}, {}, 420};
    plan.isPlayed = true;
    bool isDuel = std::string_view(room).starts_with("Duel");
    plan.turn = [=, isReady = false](Together::Turn& now) mutable {
        if (now.frame == 1) {
            Chance().Seed(seed * 2 + unsigned(now.player));
            now.scriptedPlayer.reaction = Duelist::Reaction;
            now.scriptedPlayer.standsStill = now.player != sensible;
            if (isDuel) now.scriptedPlayer.play = Duelist(now.player != sensible, seed);
            for (int id = 1; id < 100; ++id) GamesparksData::EnemyDataGS[id].XP = 10;
        }
        // Without the backend's table enemies are weaker than usual, so the hero gets less health.
        bool isFight =
            !isDuel && GameControl::Instance && GameControl::Instance->NumberOfEnemies > 0;
        if (isFight && !std::exchange(isReady, true)) {
            PlayerParameters& stats = *Player::Instance->Stats();
            stats.MaxHealth = stats.CurrentHP = RivalControl::Health * 6 / 10;
        }
        if (!now.report.empty()) return;
        ReportOutcome(now);
        if (!now.report.empty()) now.report += Text(now.frame / 60);
    };
    plan.expectedHistories[sensible] = Text(room, " won");
    plan.expectedHistories[1 - sensible] = Text(room, " lost");
    return plan;
}
