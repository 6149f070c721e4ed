#include "game/modes/towers/EnemiesForTowerDefence.h"

#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/sound/Sound.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/Steering.h"
#include "game/modes/towers/TowerBase.h"

DESCRIBE(EnemiesForTowerDefence, ChasingEnemy, BeetleMoveSound, YetiMoveSound)

// No names: these enemies come in crowds, and names would only hide the fight.
void EnemiesForTowerDefence::OnCreate() {
    ChasingEnemy::OnCreate();
    Stats()->EnemyName = "";
}

void EnemiesForTowerDefence::OnFirstFrame() {
    ChasingEnemy::OnFirstFrame();
    PlayerTowersController* bases = PlayerTowersController::Instance.Get();
    if (!bases || bases->GetTowers().empty()) return;
    _posToDestroyEnemy = Chance().Pick(bases->GetTowers());
    BeginMoving(*_posToDestroyEnemy->DestroyerForEnemy);
    StartMove();
}

void EnemiesForTowerDefence::OnFrame() {
    ChasingEnemy::OnFrame();
    constexpr float reach = 1.5f;
    if (!IsAlive() || IsDead || IsHeld() || !_posToDestroyEnemy) return;
    if (!IsAt(*object, _target->Position(), reach)) return;
    _posToDestroyEnemy->OnEnemyEntered(*this);
    object->Destroy();
}

void EnemiesForTowerDefence::BeetleMoveSound() {
    SoundOptions step;
    step.isOnce = true;  // otherwise each step would play until the beetle is gone
    step.on = object;
    Sound::Play("Beetle_Move", step);
}
void EnemiesForTowerDefence::YetiMoveSound() {
    Sound::PlayOn("Yeti_Move", object);
}
