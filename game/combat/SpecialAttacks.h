// A character's secondary attack: charged while it runs, it goes off in place of the first shot
// after that. The gauge writes the two flags, and whoever attacks sets the second one.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Object.h"
#include "engine/Template.h"

class Animator;
class NetworkView;
class SpecialAttackPlayerBullet;
class SphereCollider;
class Weapon;

class SpecialAttacks : public Component {
public:
    Ref<Animator> ImageAnim;       // of its gauge, which blinks while it is charged
    bool DoSpecialAttack = false;  // charged
    bool WaitForMove = false;      // fires now

    void ShakeCamera() const;
    void Hit(SceneObject& enemy) const;  // hurts it on the client whose attack it is

protected:
    void OnFirstFrame() override;
    bool Fires() const { return DoSpecialAttack && WaitForMove; }

    float Power = 0.2f;  // of the camera's shake

private:
    int Order() const override { return 5; }  // after its owner's step and before the gauge's
    Ref<NetworkView> view;
};

// A wave over the ground that hits everybody around.
class SpecialShockwaveAttack : public SpecialAttacks {
public:
    void SetTarget(SceneObject* target) { _target = target; }
    void DoDamage();

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    void Begin();
    void Reset();

    Ref<SphereCollider> ShockWaveCollider;
    float ShockwaveScaleFactor = 0.3f;  // units a frame
    float MaxRadius = 4.5f;
    float _scale = 0;
    bool _scaleUp = false;
    Ref<SceneObject> _target;
};

class ShockwaveSpecialAttackDamage : public Component {  // on the wave's volume
protected:
    void OnTriggerEnter(Collider* other) override;

private:
    Ref<class SpecialShockwaveAttack> SpecialShockwaveAttack;
};

// Heavy bullets, one after another, from both sides in turn.
class SpecialShootAttack : public SpecialAttacks {
public:
    void FlipSpawnPositions();

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    void Begin();
    void ShootNext();
    void End();

    Template<> SpecialBullet, EmptySpawnPosForBbullets;
    int NumOfBullets = 5;
    float TimeForNextbullet = 0.08f;
    Ref<SceneObject> LeftSpawnPos, RightSpawnPos, SpawnPositionsForBullets;
    Ref<Weapon> _weaponSC;

    bool _leftAttack = true;
    bool _doBurstAttack = false;
    float _timeForNextBullet = 0;
    int _bulletsNumber = 0;
    Ref<SceneObject> _emptyGoForBullets;  // where the burst comes from, whatever its owner does
    Vector3 _startSpawnPosForBullets;
};

// One of them.
class SpecialAttackPlayerBullet : public Component {
public:
    Ref<SpecialAttacks> attack;

protected:
    void OnFrame() override;
    void OnTriggerEnter(Collider* other) override;
    void OnContactBegin(const Contact& contact) override;

    float Speed = 22;

private:
    Template<> EnemyHit;
};
