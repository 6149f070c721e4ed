// Bursts into several on its way, after some time. Its ring hurries just before.
#pragma once

#include "game/enemies/core/EnemyShot.h"

class Spinning;

class BurstingShot : public StraightShot {
public:
    float TimeLimit = 1;  // seconds until it bursts
    Ref<Spinning> Ring;
    Template<Projectile> Piece;
    Muzzles SpawnPositions;            // where the pieces begin, and which way they fly
    float PieceHaste = 1;              // times their usual speed
    std::string PieceThreat = "Shot";  // the key by which the bot partner hears of each
    std::string SplitSound;

protected:
    void Fly() override;
    void CheckContent(ContentReport& report) const override;
    virtual float TimeLeft();  // asked once a frame
    virtual void Burst();

private:
    bool isHurrying = false;
};
