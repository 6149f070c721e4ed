// The base of the worm boss's bullets.
#pragma once

#include "game/enemies/core/EnemyShot.h"

// Flies straight, then sinks to the ground once it is too far from its thrower.
class WormEnemyBullet : public StraightShot {
public:
    float DecresseYPositionSpeed = 0.02f;  // units per frame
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
