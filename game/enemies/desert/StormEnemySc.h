// Priest: stands and looks after somebody, then lets rocks break out of the ground one after the
// other: the first under the hero, the next under his partner, the rest anywhere.
#pragma once

#include "game/enemies/core/MatrixMovingEnemies.h"

class LightingSpawners;

class StormEnemySc : public MatrixMovingEnemies {
public:
    Template<LightingSpawners> Spot;  // a strike
    int NumberOfLightings = 5;        // strikes in a row
    Ref<SceneObject> RotatingBody;    // looks after somebody
    bool FinishShooting = false;      // the last row is over
    int CounterOfLightings = 0;       // that are on their way or have struck
    int CounterOfBombsDestroyed = 0;  // that have struck

    void Follow(SceneObject& target, float degreesASecond);
    void StartRotateTowardsTarget();
    void StopRotatingTowardsTarget();
    void InstantiateNextLightSpawner();  // a strike asks for the one after it
    void Chant();                        // the clip's

    void Attack() override;  // begins a row
    void DieAnimation() override;

    void SyncInstantiationOfBombDrops(Vector3 place);
    void SyncTerraPriestPedestalIndikatorSound();
    void SyncRotationgBody(bool isRotating);

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    void Strike(Vector3 place);
    Vector3 NextPlace() const;
    void WatchPlayers();
    void EndRow();
    void RemoveStrikes();

    Ref<SceneObject> _target;
    bool _rotating = false;
    float _rotationSpeed = 200;
    Vector3 newPos;                             // of the last strike
    std::vector<Vector3> _restrictedPositions;  // of this row
    std::vector<Ref<LightingSpawners>> strikes;
    size_t _allPlayersCount = 0;
    bool wasHeroDead = false;
};
