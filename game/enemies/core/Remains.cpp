#include "game/enemies/core/Remains.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/Steering.h"
#include "game/stage/StagePause.h"

DESCRIBE(Fallen, Component, DieAnimation)
DESCRIBE(Sinking, Component, TimeToStay, MovementSpeed, Depth, InPause)

SceneObject* LeaveWreck(const EnemyBehavior& dying, const Template<>& wreck, bool onGround) {
    if (!wreck || dying.Stats()->CurrentHP >= 1) return nullptr;
    Vector3 position = dying.object->Position();
    return Create(wreck, onGround ? position.Flat() : position, dying.object->Rotation());
}

void Fallen::OnCreate() {
    object->SetPosition(object->Position() - EnemyParameters::EffectHeight);
}

// An enemy killed in mid-jump comes down.
void Fallen::OnFrame() {
    StepTowards(*object, object->Position().Flat(), 8 * FrameTime());
}

void Sinking::StartSinking() {
    isSinking = true;
    for (Collider* collider : object->GetAllInChildren<Collider>()) collider->SetEnabled(false);
    for (Body* body : object->GetAllInChildren<Body>()) body->isKinematic = true;
}

void Sinking::OnFrame() {
    if (IsStagePaused() && InPause != ::InPause::GoOn) {
        if (InPause == ::InPause::Vanish && !IsPausedByButton()) object->Destroy();
        return;
    }
    TimeToStay -= FrameTime();
    if (TimeToStay > 0) return;
    if (!isSinking) StartSinking();
    Vector3 position = object->Position() - Vector3{0, MovementSpeed * FrameTime(), 0};
    object->SetPosition(position);
    if (position.y <= -Depth) object->Destroy();
}
