// Decorations for the end of a fight: fireworks in random order once all enemies are beaten, and
// scenery that only boss levels have. Both come with the pooled object "Fireworks".
#pragma once

#include "engine/Template.h"
#include "game/services/IPooledObject.h"
#include "game/services/MonoAwakeSingleton.h"

class ParticleEffect;

class FireworksController : public MonoAwakeSingleton<FireworksController>, public IPooledObject {
public:
    void Initialize() override;
    void Activate() {}  // called for a dead boss, but the end of the stage fires them anyway

protected:
    void OnFirstFrame() override { Initialize(); }

private:
    Routine WatchStage();
    Routine Fire();
    float _ActivateSpeed = 0.4f;  // seconds between two fireworks
    std::vector<Ref<ParticleEffect>> _Fireworks;
    RoutineHandle watch;
};

class FireworksEffectController : public Component, public IPooledObject {
public:
    void Initialize() override;

private:
    Routine WaitForBoss();
    std::vector<Template<>> _objectToTurnOnRegularBoss;  // placed at the origin
    std::vector<Template<>> _objectsToTurnOnFinalBoss;   // placed in the arena's middle
};
