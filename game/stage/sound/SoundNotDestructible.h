// Sounds of a level that belong to no object, so that they don't stop when one is destroyed.
#pragma once

#include "engine/Component.h"

class PlayerBehavior;

class SoundNotDestructible : public Component {
public:
    static inline Ref<SoundNotDestructible> Instance;

    void PassingGateSound();  // silent at a run's last exit
    void StopFire();
    // Call when one of the owner's bullets hits. With multishot the sound plays twice in quick
    // succession, however many bullets hit meanwhile.
    void EnemyRecieveDamageSound(const Ref<PlayerBehavior>& owner);

protected:
    void OnCreate() override;

private:
    Routine PlayTwice();

    bool _oneCall = false;  // the double sound is playing
};
