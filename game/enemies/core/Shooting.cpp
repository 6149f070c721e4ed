#include "game/enemies/core/Shooting.h"

#include "engine/SceneObject.h"
#include "engine/sound/Sound.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/Parameters.h"
#include "game/enemies/core/WarnBot.h"
#include "game/services/ParticleManager.h"

static void ShowFlash(const std::string& effect, Vector3 position, Quaternion rotation) {
    if (effect.empty()) return;
    if (SceneObject* flash = ParticleManager::ShowAt(effect, position))
        flash->SetRotation(rotation);
}

// Boss shots are equally loud from everywhere.
static void PlayShotSound(const std::string& sound, SceneObject* shooter) {
    if (sound.empty()) return;
    shooter->layer == Parameters::BossLayer ? Sound::Play(sound) : Sound::PlayOn(sound, shooter);
}

static Projectile* Fire(EnemyBehavior& shooter, const Template<Projectile>& shot, Vector3 position,
                        Quaternion rotation, const ShotOptions& options) {
    Projectile* projectile = Create(shot, position, rotation);
    if (!projectile) return nullptr;
    projectile->SetOwner(&shooter);
    WarnBot(*projectile->object, options.threat, options.target, options.impact);
    return projectile;
}

std::vector<Projectile*> Shoot(EnemyBehavior& shooter, const Template<Projectile>& shot,
                               const Muzzles& muzzles, const ShotOptions& options) {
    std::vector<Projectile*> shots;
    PlayShotSound(options.sound, shooter.object);
    for (const Ref<SceneObject>& muzzle : muzzles) {
        Vector3 position = muzzle->Position();
        ShowFlash(options.flash, position, muzzle->Rotation());
        for (float angle : options.angles) {
            Quaternion rotation = Quaternion::Euler(0, angle, 0) * muzzle->Rotation();
            if (Projectile* projectile = Fire(shooter, shot, position, rotation, options))
                shots.push_back(projectile);
        }
    }
    return shots;
}

Projectile* Shoot(EnemyBehavior& shooter, const Template<Projectile>& shot, Vector3 position,
                  Quaternion rotation, const ShotOptions& options) {
    PlayShotSound(options.sound, shooter.object);
    ShowFlash(options.flash, position, rotation);
    Projectile* first = nullptr;
    for (float angle : options.angles) {
        Projectile* projectile =
            Fire(shooter, shot, position, Quaternion::Euler(0, angle, 0) * rotation, options);
        if (!first) first = projectile;
    }
    return first;
}

LobbedShot* Lob(EnemyBehavior& shooter, const Template<Projectile>& shot, Vector3 position,
                Vector3 destination, float angle, const ShotOptions& options) {
    Vector3 direction = (destination - position).Flat();
    Quaternion rotation =
        Quaternion::Look(direction == Vector3{} ? shooter.object->Forward() : direction) *
        Quaternion::Euler(-angle, 0, 0);
    auto* lobbed = dynamic_cast<LobbedShot*>(Shoot(shooter, shot, position, rotation, options));
    if (!lobbed) return nullptr;
    lobbed->SetDestination(destination);
    lobbed->FiringAngle = angle;
    return lobbed;
}
