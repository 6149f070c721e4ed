// Chief Hydrant, the final boss. He stomps about and turns to face a player. Then his nozzle spits
// a ball that splits at the walls, or three rows of shots; or he throws his axe, which comes back;
// or he whistles for his rats.
#pragma once

#include "game/Enumerations.h"
#include "game/enemies/core/EnemyShot.h"
#include "game/enemies/core/GlidingEnemy.h"

class Chapter_04BossMain : public GlidingEnemy {
public:
    Ch_04BossMainAttackTypes AttackType = Ch_04BossMainAttackTypes::WhistleAttack;  // last used
    bool AttackFinished = false;  // set at the end of the attack's clip

    bool HasAxe() const { return !thrownAxe; }
    bool HasRats() const;  // at least half of them

    void Attack() override;
    void DieAnimation() override;

    // Animation events
    void GunAttack_AnimEvent();
    void BoomerangAttack_AnimEvent();
    void WhistleAttack_AnimEvent();
    void AttackStopAnim() { AttackFinished = true; }
    void MoveSoundEvent();

    // Remote call from the master client: starts the gesture whose clip attacks on each client.
    void SyncAttack(int attack);

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void Fire(const Template<Projectile>& shot, const Muzzles& muzzles, const char* sound);
    Routine DelayForGunAttack();

    Template<Projectile> Ch_04BossMainSplitBullet, Ch_04BossMainRegularBullet,
        Ch_04BossMainAxeBullet;
    Template<> _smallRat, VizuPortal;
    Template<class DangerSign> Marker;  // where a rat will appear
    Ref<SceneObject> _spawnPosition;    // the nozzle
    Ref<SceneObject> _boomerangSpawnPos;
    Ref<SceneObject> Axe;  // in his hand, hidden while it flies
    Muzzles _firstLineSpawnPos, _secondLineSpawnPos, _thirdLineSpawnpos;  // the third fires first
    float _delayForGunAttackTime = 0.7f;                                  // seconds between lines
    float TimeToWhistle = 1;  // seconds from the start of the gesture, as in its clip

    std::vector<Vector3> _posForSmallEnemies;
    Ref<Projectile> thrownAxe;
};
