// Pogo: a paint pot on a spring. It moves only by jumping, and spills poison where it lands.
#pragma once

#include <optional>

#include "game/combat/MatrixMovingEnemies.h"
#include "game/enemies/core/Leap.h"

class Chapter_04EnemySix : public MatrixMovingEnemies {
public:
    float DistFromLastJumpMin = 2, DistFromLastJumpMax = 6;  // how far it jumps
    float Height = 60;                                       // take-off angle in degrees
    float Gravity = 20;                                      // the same for all jumping enemies
    Template<DangerSign> Spot;                               // marks the landing point
    Template<> Ch_04EnemySixBullet;                          // the puddle it leaves there

    bool InAir() const { return leap.IsInAir(); }
    void Move() override;  // starts one jump

    void InstantiateJumpSpot(Vector3 spotPosition);  // jumps there from its position on this client

protected:
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    std::optional<Vector3> ChooseTile();
    Vector3 NearSideOf(Vector3 tile) const;
    void Land();

    Leap leap;
};
