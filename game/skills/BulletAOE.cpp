#include "game/skills/BulletAOE.h"

#include "engine/SceneObject.h"
#include "engine/physics/Collider.h"
#include "game/combat/CharacterParameters.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/Player.h"
#include "game/services/ParticleManager.h"

DESCRIBE(MiddlePart, Component)
DESCRIBE(BulletAOE, NewBullet, _damageRadius)

void BulletAOE::InitializeDamageList() {
    NewBullet::InitializeDamageList();
    if (_aoeDamageAdd || !Owner) return;
    int amount = Owner->CharacterParameters->CurrentDamage;
    auto area = std::make_shared<AOERangedDamage>(amount, _damageRadius, Player::Instance);
    area->SetBullet(this);
    DamagesToDeal.push_back(area);
    RemoveFirstDamage<RangedDamage>();
}

void BulletAOE::Burst() {
    auto area = std::make_shared<AOERangedDamage>(BulletDamage, _damageRadius, Player::Instance);
    area->SetBullet(this);
    area->Splash(nullptr);
    AOEEffect(nullptr);
}

void BulletAOE::PerformBounceIfNeeded() {
    NewBullet::PerformBounceIfNeeded();
    if (_aoeDamageAdd || BounceCounter == 0) return;
    Burst();
    _aoeDamageAdd = true;
}

void BulletAOE::UpdateDamageOnBulletBounce() {
    NewBullet::UpdateDamageOnBulletBounce();
    if (_aoeDamageAdd && Owner && IsExactly<Player>(*Owner)) RemoveFirstDamage<AOERangedDamage>();
}

void BulletAOE::UpdateDamageOnRicochet() {
    NewBullet::UpdateDamageOnRicochet();
    if (RemoveFirstDamage<AOERangedDamage>()) _aoeDamageAdd = true;
}

void BulletAOE::DoOnTrigger(Collider& other) {
    NewBullet::DoOnTrigger(other);
    if (!IsTarget(other)) return;
    if (!_alreadyDealAOEDamageOnTrigger && !_aoeDamageAdd) AOEEffect(other.object);
    _alreadyDealAOEDamageOnTrigger = true;
}

void BulletAOE::DoOnCollision(const Contact& contact) {
    NewBullet::DoOnCollision(contact);
    if (BounceCounter == 1 && !_aoeDamageAdd) Burst();
}

void BulletAOE::AOEEffect(SceneObject* at) {
    MiddlePart* middle = at ? at->GetInChildren<MiddlePart>() : nullptr;
    SceneObject& anchor = middle ? *middle->object : at ? *at : *object;
    if (SceneObject* effect = ParticleManager::ShowAt("AOEBulletEffect", anchor.Position()))
        effect->SetLocalScale(Vector3::One() * (_damageRadius * 2.1f));
}
