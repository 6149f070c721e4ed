// Gives effects by their names, and shakes the camera. It lives as long as the game, so routines
// run on it that must outlive whoever starts them.
#pragma once

#include "engine/ObjectMap.h"
#include "game/services/MonoAwakeSingleton.h"

class Drawn;

// What a character shows in place of the usual effect: objects that already stand below it, put
// away.
struct ParticleData {
    std::string name;
    Ref<SceneObject> particle;
};
class SpecificEffects : public Component {
public:
    std::vector<ParticleData> particleDatas;
    SceneObject* GetParticle(const std::string& name);  // switched on; null when it has none
};

struct ParticleReturnData {
    Ref<SceneObject> gameObj;
    bool isSpecific = false;  // a character's own object: switch it off, do not destroy it
};

struct CameraShakeSettings {
    float cameraShakeIntensity = 0.12f;  // units
    float cameraShakeSpeed = 15;         // sweeps a second
};

class ParticleManager : public MonoAwakeSingletonDontDestroy<ParticleManager> {
public:
    // The character's own effect of that name, else a new copy of the usual one, else none.
    static ParticleReturnData GetParticle(const std::string& key,
                                          SpecificEffects* specificEffects = nullptr);
    // The same where the character stands, for a moment.
    static void ShowSpecific(const std::string& key, SceneObject& character);
    // The same for an effect that is shown once at a place.
    static SceneObject* ShowAt(const std::string& key, Vector3 place, float seconds = 3);
    static void ShowOn(const std::string& key, SceneObject& whom, float seconds = 3,
                       float height = 0.5f);                               // goes with them
    static void CheckName(const std::string& key, ContentReport& report);  // "" is none
    void ActivateCameraShake();
    void ActivateCameraShake(CameraShakeSettings settings);
    // The figures glow up and back, as after a hit; at 1 they are white for a moment.
    void ActivateCriticalDamageEffect(const std::vector<Ref<Drawn>>& renderers, float glow = 1);
    void InstantiateForceFieldHitEffect(SceneObject* parent, SceneObject* hitObject);

private:
    Routine Shake(CameraShakeSettings settings);

    Routine Flash(Ref<Drawn> renderer, float most);

    float criticalDamageSpeed = 16;                           // of the glow, a second
    ObjectMap<Drawn, RoutineHandle> criticalDamageRenderers;  // those that glow now
    CameraShakeSettings _cameraShakeSettings;
    RoutineHandle _cameraShakeCoroutine;
};
