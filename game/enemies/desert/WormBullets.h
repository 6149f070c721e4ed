// Other things that worms throw.
#pragma once

#include "game/enemies/core/EnemyShot.h"

// Flies straight, and sinks to the ground when it is too far from where it came from.
class WormEnemyBullet : public StraightShot {
public:
    float DecresseYPositionSpeed = 0.02f;  // units a frame
    std::string ExplosionEffectName = "PoisonSplash";

    void SetDistanceAndposition(float distance, Vector3 enemyPosition);

protected:
    bool IsComingDown() const;
    void Fly() override;
    virtual void Land();  // with a splash
    void CheckContent(ContentReport& report) const override;

private:
    float _distance = 0;
    Vector3 _enemyPosition;
};

// Goes up and down again by the world's gravity.
class WormParabolBullet : public Component {
public:
    float Gravity = -20;  // the world's, so the same for all who fall
    float Height = 5;

    void SetDestination(Vector3 destination) { _destination = destination; }

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    Vector3 _destination;
    ApexFlight flight;
};
