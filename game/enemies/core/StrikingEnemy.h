// Enemies that stay in place, keep facing a player, and make rocks burst out of the ground in a
// series of strikes: the first under the hero, the next under his partner, the rest anywhere.
#pragma once

#include "engine/Template.h"
#include "game/combat/MatrixMovingEnemies.h"

class LightingSpawners;

class StrikingEnemy : public NonMatrixMovingEnemies {
public:
    Template<LightingSpawners> Spot;  // a single strike
    int NumberOfLightings = 5;        // strikes per series
    float DistanceFromSpots = 0.5f;   // minimum, from itself; strikes under players ignore it
    Ref<SceneObject> RotatingBody;    // faces the player
    bool FinishShooting = false;      // the last series is over
    int CounterOfLightings = 0;       // strikes placed so far in this series
    int CounterOfBombsDestroyed = 0;  // strikes of this series that have burst out

    void KeepFacing(SceneObject& target, float degreesPerSecond);
    virtual void StartRotateTowardsTarget() { _rotating = true; }
    virtual void StopRotatingTowardsTarget() { _rotating = false; }
    void InstantiateNextLightSpawner();  // called by a strike to request the next one

    void DieAnimation() override;

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDestroy() override;

    void BeginStrikes();  // the animator's "Bomb" stays true until the series ends
    // Implementations send the strike to both clients, in a remote call that calls PlaceStrike.
    virtual void Strike(Vector3 position) = 0;
    void PlaceStrike(Vector3 position);

    Ref<SceneObject> _target;
    bool _rotating = false;
    float _rotationSpeed = 200;  // degrees a second

private:
    void RequestStrike(Vector3 position);
    Vector3 NextPosition() const;
    void WatchPlayers();
    void EndStrikes();
    void RemoveStrikes();

    Vector3 newPos;                             // position of the last strike
    std::vector<Vector3> _restrictedPositions;  // positions of all strikes in this series
    std::vector<Ref<LightingSpawners>> strikes;
    size_t _allPlayersCount = 0;
    bool wasHeroDead = false;
};
