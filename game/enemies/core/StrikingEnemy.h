// Enemies that stand, look after somebody, and let rocks break out of the ground one after the
// other: the first strike is under the hero, the next under his partner, the rest anywhere.
#pragma once

#include "game/combat/MatrixMovingEnemies.h"

class LightingSpawners;

class StrikingEnemy : public NonMatrixMovingEnemies {
public:
    Template<LightingSpawners> Spot;  // a strike
    int NumberOfLightings = 5;        // strikes in a row
    float DistanceFromSpots = 0.5f;   // at least, but for the first
    Ref<SceneObject> RotatingBody;    // looks after somebody
    bool FinishShooting = false;      // the last row is over
    int CounterOfLightings = 0;       // that are on their way or have struck
    int CounterOfBombsDestroyed = 0;  // that have struck

    void Follow(SceneObject& target, float degreesASecond);
    virtual void StartRotateTowardsTarget() { _rotating = true; }
    virtual void StopRotatingTowardsTarget() { _rotating = false; }
    void InstantiateNextLightSpawner();  // a strike asks for the one after it

    void DieAnimation() override;

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDestroy() override;

    void BeginRow();  // its animator's "Bomb" holds until the end
    // Tells both clients, by a call of its own that ends in PlaceStrike.
    virtual void Strike(Vector3 place) = 0;
    void PlaceStrike(Vector3 place);

    Ref<SceneObject> _target;
    bool _rotating = false;
    float _rotationSpeed = 200;  // degrees a second

private:
    void Order(Vector3 place);
    Vector3 NextPlace() const;
    void WatchPlayers();
    void EndRow();
    void RemoveStrikes();

    Vector3 newPos;                             // of the last strike
    std::vector<Vector3> _restrictedPositions;  // of this row
    std::vector<Ref<LightingSpawners>> strikes;
    size_t _allPlayersCount = 0;
    bool wasHeroDead = false;
};
