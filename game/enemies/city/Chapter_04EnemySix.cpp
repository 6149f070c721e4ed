#include "game/enemies/city/Chapter_04EnemySix.h"

#include "engine/Content.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/sound/Sound.h"
#include "game/combat/Arena.h"
#include "game/combat/Steering.h"
#include "game/combat/Walls.h"
#include "game/enemies/core/DangerSign.h"
#include "game/enemies/core/EnemyTask.h"
#include "game/enemies/core/WarnBot.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/services/ParticleManager.h"

DESCRIBE(Chapter_04EnemySix, MatrixMovingEnemies, DistFromLastJumpMin, DistFromLastJumpMax, Height,
         Gravity, Spot, Ch_04EnemySixBullet)
MASTER_CALLS(Chapter_04EnemySix, InstantiateJumpSpot)

void Chapter_04EnemySix::CheckContent(ContentReport& report) const {
    report.Check(Height > 0 && Height < 90 && Gravity > 0,
                 "Height must lie between 0 and 90, Gravity above 0");
}

void Chapter_04EnemySix::OnFrame() {
    MatrixMovingEnemies::OnFrame();
    switch (leap.Advance()) {
        case Leap::Crouches:
            return animator->Play("Crouch");
        case Leap::TakesOff:
            Sound::PlayOn("Ch_04Frog02_Jump", object);
            return animator->SetBool("Jump", true);
        case Leap::ComesDown:
            return animator->SetBool("Jump", false);  // stretches towards the ground
        case Leap::Lands:
            return Land();
        case Leap::Nothing:
            return;
    }
}

// If no tile is free, it tries again in the next frame.
void Chapter_04EnemySix::Move() {
    if (leap.IsOn()) return;
    std::optional<Vector3> tile = ChooseTile();
    if (!tile) return;
    Claim(*object, *tile);
    Share("InstantiateJumpSpot", {NearSideOf(*tile)});
}

// Picks three tiles at random and returns the one nearest to a player.
std::optional<Vector3> Chapter_04EnemySix::ChooseTile() {
    ::Spot spot = ::Spot(Arena(1))
                      .AwayFrom(object->Position(), DistFromLastJumpMin)
                      .Within(object->Position(), DistFromLastJumpMax)
                      .OnFreeTile();
    SceneObject* player = FindClosestPlayer();
    Vector3 goal = (player ? player : object)->Position();
    std::optional<Vector3> best;
    for (int draw = 0; draw < 3; ++draw) {
        std::optional<Vector3> tile = spot.Find();
        if (!best || (tile && Distance(*tile, goal) < Distance(*best, goal))) best = tile;
    }
    return best;
}

// Returns a point half a unit short of the tile's middle, or the middle itself if an obstacle is in
// the way there.
Vector3 Chapter_04EnemySix::NearSideOf(Vector3 tile) const {
    Vector3 position = tile + FlatDirection(tile, object->Position()) * 0.5f;
    return Physics::CheckSphere(position, 0.4f, Obstacles) ? tile : position;
}

void Chapter_04EnemySix::InstantiateJumpSpot(Vector3 spotPosition) {
    constexpr float crouch = 0.4f;
    float distance = Distance(object->Position(), spotPosition);
    float top = distance * std::tan(Height * DegreesToRadians) / 4;
    leap.FliesOn = true;
    leap.Start(*this, {spotPosition, top, -Gravity, Spot, crouch});
}

void Chapter_04EnemySix::Land() {
    StopMove();
    animator->Play("Land");
    Sound::PlayOn("Ch_04Frog02_Landing", object);
    ParticleManager::ShowAt("JumpLandPuff", object->Position() + Vector3{0, 0.1f, 0});
    SceneObject* puddle = Create(Ch_04EnemySixBullet, object->Position(), object->Rotation());
    if (puddle) WarnBot(*puddle, "PogoBullet", nullptr, puddle->Position());
}

class Ch_04EnemySixMoveAction : public EnemyTask<Chapter_04EnemySix> {
    void OnStart() override { enemy->StartMove(); }
    TaskStatus OnTick() override {
        return enemy->StartMoving ? TaskStatus::Running : TaskStatus::Success;  // until it lands
    }
    bool MustResume() const override { return true; }
};

DESCRIBE(Ch_04EnemySixMoveAction, TreeTask)
