#include "game/enemies/core/Noise.h"

#include "engine/Content.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/sound/Sound.h"
#include "game/combat/EnemyBehavior.h"
#include "game/stage/sound/OneTimeSound.h"

DESCRIBE(Noise, Component, Sound, While)

void Noise::CheckContent(ContentReport& report) const {
    report.Check(::Sound::Exists(Sound), Text("there is no sound \"", Sound, "\""));
}

void Noise::OnFirstFrame() {
    enemy = object->Get<EnemyBehavior>();
    animator = object->Get<Animator>();
}

bool Noise::ShouldPlay() const {
    if (enemy && enemy->IsDead) return false;
    if (While.empty()) return true;
    return animator->GetBool(While) && !(enemy && enemy->IsFrozen());
}

void Noise::OnFrame() {
    if (ShouldPlay() != bool(loop))
        loop = loop ? SoundLoop() : OneTimeSound::PlaySingleSound_Looped(Sound);
}
