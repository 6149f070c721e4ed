// A character's secondary attack: it charges while the character runs, and then replaces the first
// shot. The gauge controls the flags below, except that the attacker sets WaitForMove.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Object.h"
#include "engine/SceneObject.h"
#include "engine/Template.h"

class Animator;
class NetworkView;
class SpecialAttackPlayerBullet;
class SphereCollider;
class Weapon;

class SpecialAttacks : public Component {
public:
    Ref<Animator> ImageAnim;       // of the gauge, which blinks while charged
    bool DoSpecialAttack = false;  // charged
    bool WaitForMove = false;      // fires now

    void ShakeCamera() const;
    void Hit(SceneObject& enemy) const;  // only deals damage on the client that owns the attack

protected:
    void OnFirstFrame() override;
    bool Fires() const { return DoSpecialAttack && WaitForMove; }

    float Power = 0.2f;  // of the camera shake

private:
    int Order() const override { return 5; }  // after its owner and before the gauge
    Ref<NetworkView> view;
};

// A shockwave that hits all enemies around the character.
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
    float ShockwaveScaleFactor = 0.3f;  // units per frame
    float MaxRadius = 4.5f;
    float _scale = 0;
    bool _scaleUp = false;
    Ref<SceneObject> _target;
};

class ShockwaveSpecialAttackDamage : public Component {  // on the shockwave's trigger
protected:
    void OnTriggerEnter(Collider* other) override;

private:
    Ref<class SpecialShockwaveAttack> SpecialShockwaveAttack;
};

// A burst of heavy bullets, alternating between left and right.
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
    Ref<SceneObject> _emptyGoForBullets;  // origin of the burst, which doesn't move with the owner
    Vector3 _startSpawnPosForBullets;
};

// A bullet of SpecialShootAttack.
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
