#include "game/bosses/core/BossWrecks.h"

#include "engine/SceneObject.h"
#include "game/services/ParticleManager.h"

DESCRIBE(HopperBossDestructed, DestroyedBosses)
DESCRIBE(ZudirBossDestructed, DestroyedBosses)
DESCRIBE(RockyBossDestructed, DestroyedBosses)
DESCRIBE(Chapter_03ChargerBossDestructed, DestroyedBosses)
DESCRIBE(Chapter_03DrillBossDestructed, Chapter_03ChargerBossDestructed)

void HopperBossDestructed::SecondPartsDoAnimations() {
    DestroyedBosses::SecondPartsDoAnimations();
    LaunchRider();
    FireOn = false;
}

void ZudirBossDestructed::SecondPartsDoAnimations() {
    DestroyedBosses::SecondPartsDoAnimations();
    LaunchRider();
    SinkAfter(TimeToStayOnGround);
}

void ZudirBossDestructed::BigPartsDoAnimations() {
    ThrowBigParts();
    FireOn = false;
}

// Shows Zudir's explosions and fires at his flowers as well, which are his big parts.
static void ShowAtEach(const char* effect, const WreckParts& parts, bool isAttached) {
    for (const Ref<SceneObject>& part : parts) {
        if (!part) continue;
        Vector3 position = part->Position() - part->Forward() * 0.2f;
        SceneObject* shown = DestroyedBosses::ShowEffectNear(effect, position, 0.35f);
        if (shown && isAttached) shown->SetParent(part.Get());
    }
}
void ZudirBossDestructed::ShowExplosion() {
    DestroyedBosses::ShowExplosion();
    ShowAtEach("BossDeathEffect", BigParts, false);
}
void ZudirBossDestructed::ShowFire() {
    DestroyedBosses::ShowFire();
    ShowAtEach("BossDeathFireEffect", BigParts, true);
}

void Chapter_03ChargerBossDestructed::FirstPartsDoAnimations() {
    DestroyedBosses::FirstPartsDoAnimations();
    LaunchRider();
}

void Chapter_03ChargerBossDestructed::SecondPartsDoAnimations() {
    DestroyedBosses::SecondPartsDoAnimations();
    FireOn = false;
}
