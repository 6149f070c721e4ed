#include "game/modes/plane/QuarnPlaneBullet.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/physics/Collider.h"
#include "game/combat/Parameters.h"
#include "game/modes/plane/GameControlQuarnWing.h"
#include "game/stage/StagePause.h"

DESCRIBE(QuarnPlaneBullet, NewBullet)

static float FarLine() {
    return GameControlQuarnWing::MyInstance->UpLineTransform->Position().z;
}

void QuarnPlaneBullet::OnFrame() {
    NewBullet::OnFrame();
    if (IsAlive() && !IsStagePaused() && object->Position().z > FarLine() + 4) object->Destroy();
}

void QuarnPlaneBullet::OnTriggerEnter(Collider* other) {
    const SceneObject& target = *other->object;
    bool isEnemy =
        target.tag == "Enemy" && GameControl::Instance->EnemyDictionary.Has(other->object);
    bool isOnGround = target.layer == Parameters::EnemyLayer;
    if (isEnemy && (!isOnGround || object->Position().z <= FarLine() - 3)) DoOnTrigger(*other);
}
