#include "engine/rendering/ParticleEffect.h"

#include "engine/rendering/Effects.h"

DESCRIBE(ParticleEffect, Drawable, effect, playsAtOnce, speed, size, color, duration, looping, Play,
         Stop, Clear)

void ParticleEffect::OnEnable() {
    Drawable::OnEnable();
    if (playsAtOnce) Play();
}

void ParticleEffect::Play() {
    if (isEmitting) return;
    Clear();
    isEmitting = true;
}

void ParticleEffect::Stop() {
    if (!isEmitting) return;
    isEmitting = false;
    stoppedAt = time;
}

void ParticleEffect::Clear() {
    ++run;
    time = stoppedAt = 0;
    isEmitting = false;
}

float ParticleEffect::Duration() const {
    if (duration >= 0) return duration;
    const Effect* known = Effect::Find(effect.name);
    return known ? known->duration : 0;
}

bool ParticleEffect::IsLooping() const {
    if (looping) return *looping;
    const Effect* known = Effect::Find(effect.name);
    return known && known->loops;
}

float ParticleEffect::EmittingUntil() const {
    if (!isEmitting) return stoppedAt;
    return IsLooping() ? INFINITY : Duration();
}

bool ParticleEffect::IsPlaying() const {
    const Effect* known = Effect::Find(effect.name);
    return isEmitting || (known && time < stoppedAt + known->LongestLife());
}

void ParticleEffect::OnFrame() {
    time += FrameTime() * speed;
    if (isEmitting && time >= EmittingUntil()) {
        stoppedAt = Duration();
        isEmitting = false;
    }
}
