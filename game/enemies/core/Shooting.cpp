#include "game/enemies/core/Shooting.h"

#include "engine/SceneObject.h"
#include "engine/sound/Sound.h"
#include "game/combat/Parameters.h"
#include "game/enemies/core/EnemyBehavior.h"
#include "game/enemies/core/WarnBot.h"
#include "game/services/ParticleManager.h"

static void ShowFlash(const std::string& effect, const SceneObject& muzzle) {
    if (effect.empty()) return;
    if (SceneObject* flash = ParticleManager::ShowAt(effect, muzzle.Position()))
        flash->SetRotation(muzzle.Rotation());
}

std::vector<Projectile*> Shoot(EnemyBehavior& who, const Template<Projectile>& shot,
                               const Muzzles& muzzles, const ShotOptions& options) {
    std::vector<Projectile*> shots;
    for (const Ref<SceneObject>& muzzle : muzzles) {
        ShowFlash(options.flash, *muzzle);
        for (float angle : options.angles) {
            Quaternion way = Quaternion::Euler(0, angle, 0) * muzzle->Rotation();
            Projectile* made = Create(shot, muzzle->Position(), way);
            if (!made) continue;
            made->SetOwner(&who);
            if (!options.threat.empty())
                WarnBot(*made->object, options.threat, options.target, options.impact);
            shots.push_back(made);
        }
    }
    bool isBoss = who.object->layer == Parameters::BossLayer;  // heard as loud from everywhere
    if (!options.sound.empty())
        isBoss ? Sound::Play(options.sound) : Sound::PlayOn(options.sound, who.object);
    return shots;
}

LobbedShot* Lob(EnemyBehavior& who, const Template<Projectile>& shot,
                const Ref<SceneObject>& muzzle, Vector3 destination, float angle,
                const ShotOptions& options) {
    std::vector<Projectile*> shots = Shoot(who, shot, {muzzle}, options);
    auto* lobbed = shots.empty() ? nullptr : dynamic_cast<LobbedShot*>(shots.front());
    if (!lobbed) return nullptr;
    lobbed->SetDestination(destination);
    lobbed->FiringAngle = angle;
    return lobbed;
}
