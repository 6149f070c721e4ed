#include "game/enemies/core/Shooting.h"

#include "engine/SceneObject.h"
#include "engine/sound/Sound.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/Parameters.h"
#include "game/enemies/core/WarnBot.h"
#include "game/services/ParticleManager.h"

static void ShowFlash(const std::string& effect, Vector3 place, Quaternion way) {
    if (effect.empty()) return;
    if (SceneObject* flash = ParticleManager::ShowAt(effect, place)) flash->SetRotation(way);
}

// Boss shots are equally loud from everywhere.
static void PlayShot(const std::string& sound, SceneObject* who) {
    if (sound.empty()) return;
    who->layer == Parameters::BossLayer ? Sound::Play(sound) : Sound::PlayOn(sound, who);
}

static Projectile* Release(EnemyBehavior& who, const Template<Projectile>& shot, Vector3 place,
                           Quaternion way, const ShotOptions& options) {
    Projectile* made = Create(shot, place, way);
    if (!made) return nullptr;
    made->SetOwner(&who);
    WarnBot(*made->object, options.threat, options.target, options.impact);
    return made;
}

std::vector<Projectile*> Shoot(EnemyBehavior& who, const Template<Projectile>& shot,
                               const Muzzles& muzzles, const ShotOptions& options) {
    std::vector<Projectile*> shots;
    PlayShot(options.sound, who.object);
    for (const Ref<SceneObject>& muzzle : muzzles) {
        Vector3 place = muzzle->Position();
        ShowFlash(options.flash, place, muzzle->Rotation());
        for (float angle : options.angles) {
            Quaternion way = Quaternion::Euler(0, angle, 0) * muzzle->Rotation();
            if (Projectile* made = Release(who, shot, place, way, options)) shots.push_back(made);
        }
    }
    return shots;
}

Projectile* Shoot(EnemyBehavior& who, const Template<Projectile>& shot, Vector3 place,
                  Quaternion way, const ShotOptions& options) {
    PlayShot(options.sound, who.object);
    ShowFlash(options.flash, place, way);
    Projectile* first = nullptr;
    for (float angle : options.angles) {
        Projectile* made = Release(who, shot, place, Quaternion::Euler(0, angle, 0) * way, options);
        if (!first) first = made;
    }
    return first;
}

LobbedShot* Lob(EnemyBehavior& who, const Template<Projectile>& shot, Vector3 place,
                Vector3 destination, float angle, const ShotOptions& options) {
    Vector3 there = (destination - place).Flat();
    Quaternion way = Quaternion::Look(there == Vector3{} ? who.object->Forward() : there) *
                     Quaternion::Euler(-angle, 0, 0);
    auto* lobbed = dynamic_cast<LobbedShot*>(Shoot(who, shot, place, way, options));
    if (!lobbed) return nullptr;
    lobbed->SetDestination(destination);
    lobbed->FiringAngle = angle;
    return lobbed;
}
