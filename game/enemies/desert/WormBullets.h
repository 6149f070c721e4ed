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
