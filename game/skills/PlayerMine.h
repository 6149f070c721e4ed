// A mine that a hero with the skill drops behind him. It explodes under the first enemy, or when
// its time is up.
#pragma once

#include "engine/Component.h"

class PlayerMine : public Component {
public:
    float Lifetime = 5;  // seconds
    int Damage = 0;
    float Radius = 2;
    bool IsFakePlayer = false;  // the partner's, which is visual only

protected:
    void OnFrame() override;
    void OnTriggerEnter(Collider* other) override;

private:
    void Explode();
    void HurtEnemies() const;
};
