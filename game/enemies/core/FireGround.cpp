#include "game/enemies/core/FireGround.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "game/combat/DamageOverTime.h"
#include "game/combat/OwningPlayer.h"
#include "game/combat/PlayerBehavior.h"
#include "game/enemies/core/WarnBot.h"
#include "game/services/ParticleManager.h"
#include "game/stage/StagePause.h"
#include "game/stage/sound/OneTimeSound.h"
#include "game/stage/sound/SoundNotDestructible.h"

DESCRIBE(FireGround, Component, TimeToDisappear, Duration, Ticks, Damage)

void FireGround::OnFirstFrame() {
    WarnBot(*object, "Ground");
    StartRoutine(Sizzle());
    SceneObject* flames = ParticleManager::GetParticle("GroundFireEffect").gameObj.Get();
    if (!flames) return;
    flames->SetPosition(object->Position().Flat());
    flames->SetParent(object);
}

Routine FireGround::Sizzle() {
    loop = OneTimeSound::PlaySingleSound_Looped("TornadoRider_Fireball_Fire");
    co_await Seconds(TimeToDisappear - 0.06f);
    loop = {};
    if (SoundNotDestructible::Instance) SoundNotDestructible::Instance->StopFire();
}

void FireGround::OnFrame() {
    if (IsStagePaused()) return;
    TimeToDisappear -= FrameTime();
    if (TimeToDisappear < 0) object->Destroy();
}

void FireGround::OnTriggerEnter(Collider* other) {
    PlayerBehavior* player = OwningPlayer(*other);
    if (!player) return;
    if (Ticks < 1) Ticks = 5;
    auto burn = std::make_shared<BlazeDamage>(Damage / Ticks, float(Duration) / float(Ticks),
                                              float(Duration));
    player->OnTakeDamage(burn, nullptr, false);
    burn->ApplyDamageEffect(*player->object);
}
