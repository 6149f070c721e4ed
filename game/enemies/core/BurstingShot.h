// Bursts into several shots in mid-flight after a set time. Its ring spins faster just before.
#pragma once

#include "game/enemies/core/EnemyShot.h"

class Spinning;

class BurstingShot : public StraightShot {
public:
    float TimeLimit = 1;  // seconds until it bursts
    Ref<Spinning> Ring;
    Template<Projectile> Piece;
    Muzzles SpawnPositions;            // where the pieces start, and which way they fly
    float PieceHaste = 1;              // multiplies their usual speed
    std::string PieceThreat = "Shot";  // threat key that warns the bot partner of each piece
    std::string SplitSound;

protected:
    void Fly() override;
    void CheckContent(ContentReport& report) const override;
    virtual float TimeLeft();  // called once per frame
    virtual void Burst();

private:
    bool hasWarned = false;
};
