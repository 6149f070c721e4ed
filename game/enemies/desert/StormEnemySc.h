// Priest: stands and looks after somebody, then lets rocks break out of the ground one after the
// other.
#pragma once

#include "game/enemies/core/StrikingEnemy.h"

class StormEnemySc : public StrikingEnemy {
public:
    void Chant();  // the clip's

    void StartRotateTowardsTarget() override;
    void StopRotatingTowardsTarget() override;
    void Attack() override;  // begins a row

    void SyncInstantiationOfBombDrops(Vector3 place) { PlaceStrike(place); }
    void SyncTerraPriestPedestalIndikatorSound();
    void SyncRotationgBody(bool isRotating);

private:
    void Strike(Vector3 place) override;
};
