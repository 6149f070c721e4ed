#include "game/combat/AreaDamage.h"

#include "engine/SceneObject.h"
#include "game/combat/CharacterParameters.h"
#include "game/combat/DamageControl.h"
#include "game/combat/DamageOverTime.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/Parameters.h"
#include "game/skills/NewBullet.h"
#include "game/stage/PrefabManager.h"
#include "game/stage/Roster.h"

DESCRIBE(AoEDamage, Damage)
DESCRIBE(BoltDamage, AoEDamage)
DESCRIBE(ChilingBlastDamage, AoEDamage)
DESCRIBE(DeathBombDamage, AoEDamage)
DESCRIBE(DirectionalDamage, Damage)
DESCRIBE(HolyTouchDamage, DirectionalDamage)
DESCRIBE(DeathNovaDamage, DirectionalDamage)

void AoEDamage::Reduce(float value) {
    Amount = DamageRules::ReduceAmount(Amount, value);
    IsReduced = true;
}

std::vector<EnemyBehavior*> AoEDamage::EnemiesAround(const CharacterBehavior& center) const {
    std::vector<EnemyBehavior*> around;
    if (!Roster::Present) return around;
    for (auto& [enemyObject, enemy] : Roster::Present->EnemyDictionary) {
        if (!enemyObject || !enemy) continue;
        float distance = Distance(enemyObject->Position(), center.object->Position());
        if (distance > 0 && distance < Radius) around.push_back(enemy.Get());
    }
    return around;
}

void BoltDamage::Update(CharacterBehavior& target, CharacterBehavior*) {
    if (Executed) return;
    for (EnemyBehavior* enemy : EnemiesAround(target)) {
        DamageRules::ShowNumber(*enemy, Amount, {1, 0.92f, 0.016f, 1});
        DamageRules::SubtractHealth(*enemy, Amount);
    }
    Executed = true;
}

void ChilingBlastDamage::Update(CharacterBehavior& target, CharacterBehavior*) {
    if (std::exchange(Executed, true)) return;
    for (EnemyBehavior* enemy : EnemiesAround(target))
        enemy->CharacterParameters->DamageControl->AddDamage(
            std::make_shared<FreezeDamage>(Parameters::FreezeDuration), nullptr);
}

void DeathBombDamage::Update(CharacterBehavior& target, CharacterBehavior*) {
    if (std::exchange(Executed, true)) return;
    for (EnemyBehavior* enemy : EnemiesAround(target)) {
        DamageRules::ShowNumber(*enemy, Amount, {});
        DamageRules::SubtractHealth(*enemy, Amount);
    }
}

void DirectionalDamage::Launch(Vector3 from, Vector3 direction) {
    if (PrefabManager::Instance)
        Create(PrefabManager::Instance->HolyTouchPrefab, from, Quaternion::Look(direction));
}

void HolyTouchDamage::Update(NewBullet& bullet) {
    Launch(bullet.object->Position(), bullet.object->Forward());
    Launch(bullet.object->Position(), -bullet.object->Forward());
}

void DeathNovaDamage::Update(CharacterBehavior& target, CharacterBehavior*) {
    if (std::exchange(Executed, true)) return;
    for (int i = 1; i <= _numberOfDirections; ++i) {
        Quaternion turn = Quaternion::Euler(0, 360.0f / float(_numberOfDirections) * float(i), 0);
        Launch(target.object->Position(), turn * target.object->Forward());
    }
}
