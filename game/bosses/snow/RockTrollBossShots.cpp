// Ruz Averevar's shots, which shatter like rock.
#include "engine/SceneObject.h"
#include "engine/sound/Sound.h"
#include "game/bosses/core/HomingRocket.h"
#include "game/services/ParticleManager.h"

static void Break(SceneObject& shot, float volume = 1) {
    ParticleManager::ShowAt("RockHitEffectSnow", shot.Position());
    SoundOptions options;
    options.volume = volume;
    Sound::Play("RockTroll_Bullet_Destroy", options);
    shot.Destroy();
}

class RockTrollBossSpiralBullet : public StraightShot {
    void OnTriggerEnter(Collider* other) override {
        StraightShot::OnTriggerEnter(other);
        if (!IsAlive()) Break(*object, 0.4f);  // quieter, as there are ten a second
    }
};

class RockTrollRocket : public HomingRocket {
    void ExplodeAt(float) override { Break(*object); }
};

DESCRIBE(RockTrollBossSpiralBullet, StraightShot)
DESCRIBE(RockTrollRocket, HomingRocket)
