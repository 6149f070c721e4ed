// Sounds of a level that belong to no object which could take them with it.
#pragma once

#include "engine/Component.h"

class PlayerBehavior;

class SoundNotDestructible : public Component {
public:
    static inline Ref<SoundNotDestructible> Instance;

    void PassingGateSound();  // silent at a run's last exit
    void StopFire();
    // A bullet of the owner has hit. Twice in quick succession where a weapon sends several at
    // once, however many of them hit meanwhile.
    void EnemyRecieveDamageSound(const Ref<PlayerBehavior>& owner);

protected:
    void OnCreate() override;

private:
    Routine PlayTwice();

    bool _oneCall = false;  // the double sound is running
};
