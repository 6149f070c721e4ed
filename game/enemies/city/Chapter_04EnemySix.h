// Pogo: a paint pot on a spring. It moves only by jumping, and spills poison where it comes down.
#pragma once

#include <optional>

#include "game/combat/MatrixMovingEnemies.h"
#include "game/enemies/core/Leap.h"

class Chapter_04EnemySix : public MatrixMovingEnemies {
public:
    float DistFromLastJumpMin = 2, DistFromLastJumpMax = 6;  // how far it jumps
    float Height = 60;                                       // degrees at which it jumps off
    float Gravity = 20;                                      // the same for all who jump
    Template<DangerSign> Spot;                               // where it will come down
    Template<> Ch_04EnemySixBullet;                          // the puddle that it leaves there

    bool InAir() const { return leap.IsInAir(); }
    void Move() override;  // one jump

    void InstantiateJumpSpot(Vector3 spotPosition);  // jumps there, from wherever it is seen

protected:
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    std::optional<Vector3> ChooseTile();
    Vector3 NearSideOf(Vector3 tile) const;
    void Land();

    Leap leap;
};
