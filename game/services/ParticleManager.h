// Creates effects by name, and shakes the camera. It lasts as long as the game, so it also runs
// routines that must outlive the objects that start them.
#pragma once

#include "engine/ObjectMap.h"
#include "game/services/MonoAwakeSingleton.h"

class Drawable;

// An effect that a character shows instead of the usual one: an inactive object in its hierarchy.
struct ParticleData {
    std::string name;
    Ref<SceneObject> particle;
};
class SpecificEffects : public Component {
public:
    std::vector<ParticleData> particleDatas;
    SceneObject* GetParticle(const std::string& name);  // activates it; null if there is none
};

struct ParticleReturnData {
    Ref<SceneObject> gameObj;
    bool isSpecific = false;  // the character's own object: deactivate it, don't destroy it
};

struct CameraShakeSettings {
    float cameraShakeIntensity = 0.12f;  // units
    float cameraShakeSpeed = 15;         // sweeps per second
};

class ParticleManager : public MonoAwakeSingletonDontDestroy<ParticleManager> {
public:
    // Returns the character's own effect of that name, else a new copy of the usual one, else null.
    static ParticleReturnData GetParticle(const std::string& key,
                                          SpecificEffects* specificEffects = nullptr);
    // Shows that effect: the character's own one, or a copy at the character's position for two
    // seconds.
    static void ShowOnCharacter(const std::string& key, SceneObject& character);
    // Shows an effect once at a position.
    static SceneObject* ShowAt(const std::string& key, Vector3 position, float seconds = 3);
    static void ShowOn(const std::string& key, SceneObject& target, float seconds = 3,
                       float height = 0.5f);                               // follows its target
    static void CheckName(const std::string& key, ContentReport& report);  // empty is valid
    void ActivateCameraShake();
    void ActivateCameraShake(CameraShakeSettings settings);
    // Makes the figures flash, as after a hit; at a glow of 1 they turn white for a moment.
    void ActivateCriticalDamageEffect(const std::vector<Ref<Drawable>>& renderers, float glow = 1);
    void InstantiateForceFieldHitEffect(SceneObject* parent, SceneObject* hitObject);

private:
    Routine Shake(CameraShakeSettings settings);

    Routine Flash(Ref<Drawable> renderer, float maxGlow);

    float criticalDamageSpeed = 16;                              // change of the glow per second
    ObjectMap<Drawable, RoutineHandle> criticalDamageRenderers;  // the ones flashing now
    CameraShakeSettings _cameraShakeSettings;
    RoutineHandle _cameraShakeCoroutine;
};
