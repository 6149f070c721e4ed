#include "game/modes/plane/PlaneEnemies.h"

#include "engine/Scenes.h"
#include "engine/trees/BehaviourTree.h"
#include "game/combat/Arena.h"
#include "game/combat/Player.h"
#include "game/combat/SpawnedEnemies.h"
#include "game/economy/pickups/CoinToCollect.h"
#include "game/economy/pickups/Heart.h"
#include "game/enemies/core/ContactDamage.h"
#include "game/enemies/core/Remains.h"
#include "game/modes/plane/GameControlQuarnWing.h"

DESCRIBE(HunterQuarnWing, SniperEnemy)
DESCRIBE(ZudirQuarnWing, Mortar)
DESCRIBE(RockyQuarnWing, Tank)
DESCRIBE(BoomerQuarnWing, Bomberman)
DESCRIBE(BuzzQuarnWing, Drone)
DESCRIBE(BuzzBossQuarnWing, BuzzBossForTutorial)

void OnPlaneEnemyDestroyed(const EnemyBehavior& gone, bool wasCounted) {
    GameControlQuarnWing* stage = GameControlQuarnWing::MyInstance.Get();
    if (!stage || Scenes::IsLoading()) return;
    for (Fallen* wreck : Scenes::FindAll<Fallen>()) stage->AttachToLand(*wreck->object);
    for (CoinToCollect* coin : Scenes::FindAll<CoinToCollect>()) stage->AttachToLand(*coin->object);
    for (Heart* heart : Scenes::FindAll<Heart>()) stage->AttachToLand(*heart->object);
    stage->GameControl::RemoveFromDictionary(gone.object);  // still listed if it was left behind
    if (wasCounted) --stage->NumberOfVisibleEnemies;
    if (gone.IsEnemyMain) --stage->NumberOfMainEnemies;
}

// ---- On the ground ----

bool BandWatch::IsInBand(const EnemyBehavior& enemy) const {
    return !GameControlQuarnWing::IsFlying() ||
           GameControlQuarnWing::MyInstance->IsInBand(enemy.object->Position());
}

// Removes the tag, so that a wave spawning meanwhile doesn't register this enemy too.
void BandWatch::Begin(EnemyBehavior& enemy) const {
    if (GameControlQuarnWing::MyInstance) enemy.object->tag = "Untagged";
}

void BandWatch::Watch(EnemyBehavior& enemy) {
    if (!GameControlQuarnWing::IsFlying() || enemy.IsDead) return;
    if (enemy.BehaviourTree) enemy.BehaviourTree->SetEnabled(IsInBand(enemy));
    GameControlQuarnWing& stage = *GameControlQuarnWing::MyInstance;
    float z = enemy.object->Position().z;
    if (z >= stage.UpLineTransform->Position().z || _readyToDestroy) return;
    if (!std::exchange(_addToListOfVisibleEnemies, true)) {
        ++stage.NumberOfVisibleEnemies;
        enemy.object->tag = "Enemy";
        JoinFight(enemy);
    }
    if (z >= stage.DownLineTransform->Position().z) return;
    _readyToDestroy = true;
    enemy.object->DestroyAfter(1);
}

void HunterQuarnWing::StartAiming() {
    if (band.IsInBand(*this)) SniperEnemy::StartAiming();
}

// ---- In the air ----

void BoomerQuarnWing::GetRandomXandZ(float x, float z) {
    Vector3 position{x, 0, z};
    if (GameControlQuarnWing::IsFlying()) position = Spot(Arena(0.5f, 0.5f, 2.5f, 0.5f)).Choose();
    Bomberman::GetRandomXandZ(position.x, position.z);
}

Vector3 BuzzQuarnWing::RetreatPoint() const {
    if (!Player::Instance || !GameControlQuarnWing::IsFlying()) return Drone::RetreatPoint();
    Area field = Arena(1);
    bool isPlaneOnLeft = Player::Instance->object->Position().x < (field.from.x + field.to.x) / 2;
    return {isPlaneOnLeft ? field.to.x : field.from.x, 0, field.to.z};
}

// No contact damage from behind: the player wouldn't see it coming.
void BuzzQuarnWing::OnFrame() {
    EnemyInPlaneMode::OnFrame();
    if (Component* touch = object->Get<ContactDamage>()) touch->SetEnabled(!Strafe);
}

void BuzzBossQuarnWing::OnFirstFrame() {
    if (GameControlQuarnWing::IsFlying())
        SetStartEndPositin(GameControlQuarnWing::MyInstance->DownLineTransform->Position(),
                           GameControlQuarnWing::MyInstance->UpLineTransform->Position());
    BuzzBossForTutorial::OnFirstFrame();
}

void BuzzBossQuarnWing::OnDestroy() {
    if (GameControlQuarnWing* stage = GameControlQuarnWing::MyInstance.Get())
        stage->BossDestroy = true;
    EnemyInPlaneMode::OnDestroy();
}
