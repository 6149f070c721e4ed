#include "game/stage/sound/SoundNotDestructible.h"

#include "engine/sound/Sound.h"
#include "game/combat/PlayerBehavior.h"
#include "game/combat/Weapon.h"
#include "game/stage/SceneControl.h"
#include "game/stage/TutorialRun.h"

DESCRIBE(SoundNotDestructible, Component, PassingGateSound, StopFire)

void SoundNotDestructible::OnCreate() {
    if (!Instance) Instance = this;
}

void SoundNotDestructible::PassingGateSound() {
    int levels =
        TutorialRun::Present ? TutorialRun::Present->RoomCount() : SceneControl::LevelCount();
    if (SceneControl::CurrentScene != levels) Sound::Play("Passing_Gate");
}

void SoundNotDestructible::StopFire() {
    Sound::PlayOn("TornadoRider_Stop_Fire", object);
}

void SoundNotDestructible::EnemyRecieveDamageSound(const Ref<PlayerBehavior>& owner) {
    if (!owner) return;
    if (!owner->WeaponInHand || !owner->WeaponInHand->PlayerHasMultishot) {
        Sound::Play("Enemies_recieveDamage");
    } else if (!_oneCall) {
        _oneCall = true;
        StartRoutine(PlayTwice());
    }
}

Routine SoundNotDestructible::PlayTwice() {
    Sound::Play("Enemies_recieveDamage");
    co_await Seconds(0.1f);
    Sound::Play("Enemies_recieveDamage");
    co_await Seconds(0.05f);
    _oneCall = false;
}
