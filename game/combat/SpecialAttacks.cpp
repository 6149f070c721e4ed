#include "game/combat/SpecialAttacks.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/sound/Sound.h"
#include "game/combat/DamageControl.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/Parameters.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/combat/Weapon.h"
#include "game/multiplayer/NetworkView.h"
#include "game/services/ParticleManager.h"
#include "game/stage/GameControl.h"
#include "game/stage/StagePause.h"

DESCRIBE(SpecialAttacks, Component, Power)
DESCRIBE(SpecialShockwaveAttack, SpecialAttacks, ShockWaveCollider, ShockwaveScaleFactor, MaxRadius)
DESCRIBE(ShockwaveSpecialAttackDamage, Component, SpecialShockwaveAttack)
DESCRIBE(SpecialShootAttack, SpecialAttacks, SpecialBullet, EmptySpawnPosForBbullets, NumOfBullets,
         TimeForNextbullet, LeftSpawnPos, RightSpawnPos, SpawnPositionsForBullets)
DESCRIBE(SpecialAttackPlayerBullet, Component, Speed, EnemyHit)

void SpecialAttacks::OnFirstFrame() {
    view = object->GetInParents<NetworkView>();
}

void SpecialAttacks::ShakeCamera() const {
    if (ParticleManager::Instance) ParticleManager::Instance->ActivateCameraShake({Power, 15});
}

// Passes the enemy as its own attacker, so that the hero's headshot and critical hit chances don't
// apply.
void SpecialAttacks::Hit(SceneObject& enemy) const {
    Player* hero = Player::Instance.Get();
    auto* struck = enemy.Get<CharacterBehavior>();
    if (!hero || !struck || (view && !view->IsMine())) return;
    if (!struck->CharacterParameters || !struck->CharacterParameters->DamageControl) return;
    const PlayerParameters& stats = *hero->Stats();
    int amount = stats.CurrentDamage + stats.SecondaryAttackDamageIncrease;
    struck->CharacterParameters->DamageControl->AddDamage(
        std::make_shared<RangedDamage>(amount, struck), nullptr);
}

void SpecialShockwaveAttack::CheckContent(ContentReport& report) const {
    report.Check(ShockwaveScaleFactor > 0, "ShockwaveScaleFactor must be above 0");
}

void SpecialShockwaveAttack::OnFirstFrame() {
    SpecialAttacks::OnFirstFrame();
    Reset();
}

void SpecialShockwaveAttack::OnFrame() {
    if (IsStagePaused()) return;
    if (Fires() && !_scaleUp) Begin();
    if (!_scaleUp) return;
    _scale += ShockwaveScaleFactor;
    ShockWaveCollider->SetRadius(_scale);
    if (_scale >= MaxRadius) Reset();
}

void SpecialShockwaveAttack::Begin() {
    _scaleUp = true;
    ShockWaveCollider->SetEnabled(true);
    Vector3 position = object->Position();
    ParticleManager::ShowAt("ApeShockwaveSpecialAttack", {position.x, 0.1f, position.z});
    Sound::Play("DizSpecialAttack");
    ShakeCamera();
}

void SpecialShockwaveAttack::Reset() {
    _scale = 0;
    _scaleUp = false;
    ShockWaveCollider->SetRadius(0);
    ShockWaveCollider->SetEnabled(false);
}

void SpecialShockwaveAttack::DoDamage() {
    if (_target) Hit(*_target);
}

void ShockwaveSpecialAttackDamage::OnTriggerEnter(Collider* other) {
    if (other->object->tag != "Enemy" || !SpecialShockwaveAttack) return;
    SpecialShockwaveAttack->SetTarget(other->object);
    SpecialShockwaveAttack->DoDamage();
}

void SpecialShootAttack::CheckContent(ContentReport& report) const {
    report.Check(NumOfBullets > 0, "NumOfBullets must be above 0");
}

void SpecialShootAttack::OnFirstFrame() {
    SpecialAttacks::OnFirstFrame();
    _weaponSC = object->GetInParents<Weapon>();
    _startSpawnPosForBullets = SpawnPositionsForBullets->LocalPosition();
}

void SpecialShootAttack::OnFrame() {
    if (IsStagePaused()) return;
    if (Fires()) Begin();
    if (!_doBurstAttack) return;
    if (!_emptyGoForBullets) return End();  // destroyed along with its level
    _timeForNextBullet -= FrameTime();
    if (_timeForNextBullet <= 0) ShootNext();
}

void SpecialShootAttack::Begin() {
    if (_emptyGoForBullets) _emptyGoForBullets->Destroy();
    const SceneObject& muzzle = *_weaponSC->BulletSpawnPosition;
    _emptyGoForBullets = Create(EmptySpawnPosForBbullets, muzzle.Position(), muzzle.Rotation());
    _doBurstAttack = true;
    ShakeCamera();
}

void SpecialShootAttack::ShootNext() {
    SpawnPositionsForBullets->SetPosition(_emptyGoForBullets->Position());
    SpawnPositionsForBullets->SetRotation(_emptyGoForBullets->Rotation());
    const SceneObject& side = _leftAttack ? *LeftSpawnPos : *RightSpawnPos;
    if (SceneObject* bullet = Create(SpecialBullet, side.Position(), side.Rotation())) {
        if (auto* heavy = bullet->Get<SpecialAttackPlayerBullet>()) heavy->attack = this;
        if (SceneObject* flash = ParticleManager::ShowAt("MortarShoot", bullet->Position()))
            flash->SetRotation(Quaternion::Look(bullet->Forward()));
    }
    Sound::Play("Zudir_shoot");
    FlipSpawnPositions();
    _timeForNextBullet = TimeForNextbullet;
    if (++_bulletsNumber >= NumOfBullets) End();
}

void SpecialShootAttack::FlipSpawnPositions() {
    _leftAttack = !_leftAttack;
}

void SpecialShootAttack::End() {
    _bulletsNumber = 0;
    _doBurstAttack = false;
    SpawnPositionsForBullets->SetLocalPosition(_startSpawnPosForBullets);
    if (_emptyGoForBullets) _emptyGoForBullets->Destroy();
}

void SpecialAttackPlayerBullet::OnFrame() {
    if (!IsStagePaused())
        object->SetPosition(object->Position() + object->Forward() * (Speed * FrameTime()));
}

void SpecialAttackPlayerBullet::OnTriggerEnter(Collider* other) {
    if (other->object->tag != "Enemy" || !IsAlive()) return;
    if (attack) attack->Hit(*other->object);
    if (EnemyHit) Create(EnemyHit, other->object->Position() + Vector3{0, 0.5f, 0});
    object->Destroy();
}

void SpecialAttackPlayerBullet::OnContactBegin(const Contact& contact) {
    const SceneObject& hit = *contact.other->object;
    bool isWall = hit.layer == Parameters::WallLayer || hit.layer == Parameters::StaticWallLayer;
    if (isWall || hit.tag == "Door") object->Destroy();
}
