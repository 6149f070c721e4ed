// What a hero with the skill drops on his way. It goes off under the first enemy, or by itself.
#pragma once

#include "engine/Component.h"

class PlayerMine : public Component {
public:
    float Lifetime = 5;  // seconds
    int Damage = 0;
    float Radius = 2;
    bool IsFakePlayer = false;  // the partner's: for show

protected:
    void OnFrame() override;
    void OnTriggerEnter(Collider* other) override;

private:
    void Explode();
    void HurtEnemies() const;
};
