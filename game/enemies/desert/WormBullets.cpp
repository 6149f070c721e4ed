#include "game/enemies/desert/WormBullets.h"

#include "engine/Content.h"
#include "engine/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/sound/Sound.h"
#include "game/services/ParticleManager.h"
#include "game/stage/LevelToMatrix.h"

DESCRIBE(WormEnemyBullet, StraightShot, DecresseYPositionSpeed, ExplosionEffectName)

void WormEnemyBullet::CheckContent(ContentReport& report) const {
    ParticleManager::CheckName(ExplosionEffectName, report);
    StraightShot::CheckContent(report);
}

void WormEnemyBullet::SetDistanceAndposition(float distance, Vector3 enemyPosition) {
    _distance = distance;
    _enemyPosition = enemyPosition;
}

bool WormEnemyBullet::IsComingDown() const {
    return Distance(object->Position(), _enemyPosition) >= _distance;
}

void WormEnemyBullet::Fly() {
    if (IsComingDown())
        object->SetPosition(object->Position() - Vector3{0, DecresseYPositionSpeed, 0});
    StraightShot::Fly();
    if (object->Position().y < LevelToMatrix::Instance->StartPosition->Position().y) Land();
}

void WormEnemyBullet::Land() {
    ParticleManager::ShowAt(ExplosionEffectName, object->Position().Flat() + Vector3{0, 0.01f, 0});
    Sound::Play("Zudir_explosion");
    object->Destroy();
}
