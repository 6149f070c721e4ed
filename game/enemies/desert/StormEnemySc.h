// Priest: stays in place and keeps facing a player, then makes rocks burst out of the ground one
// after another.
#pragma once

#include "game/enemies/core/StrikingEnemy.h"

class StormEnemySc : public StrikingEnemy {
public:
    void Chant();  // called by the animation

    void StartRotateTowardsTarget() override;
    void StopRotatingTowardsTarget() override;
    void Attack() override;  // begins a series of strikes

    void SyncInstantiationOfBombDrops(Vector3 position) { PlaceStrike(position); }
    void SyncTerraPriestPedestalIndikatorSound();
    void SyncRotationgBody(bool isRotating);

private:
    void Strike(Vector3 position) override;
};
