#include "game/skills/perks/CloseCombatPerk.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "game/combat/Parameters.h"
#include "game/combat/PlayerBehavior.h"
#include "game/combat/Projectile.h"
#include "game/stage/CinematicScene.h"

DESCRIBE(CloseCombatPerk, Component)
DESCRIBE(DefencePerk, CloseCombatPerk)
DESCRIBE(AlwaysActivePerk, DefencePerk, RotationSpeed)
DESCRIBE(ActivatedOnTimePerk, DefencePerk, Duration, ActivationTime)

bool CloseCombatPerk::UpdateVisibility(const Pieces& pieces) {
    // A portal shrinks its target to nothing or deactivates it.
    bool isSeen = Target && Target->object->IsActive() && Target->object->LocalScale() != Vector3{};
    for (const Ref<SceneObject>& piece : pieces)
        piece->SetActive(isSeen && !CinematicScene::Instance);
    if (!Target) object->Destroy();
    return bool(Target);
}

void CloseCombatPerk::Circle(float speed) {
    object->SetPosition(Target->object->Position() + Parameters::ShieldGuardOffset);
    object->SetRotation(Quaternion::AroundAxis(Vector3::Up(), speed * FrameTime()) *
                        object->Rotation());
}

void DefencePerk::Block(SceneObject& shot) {
    if (auto* projectile = shot.GetInParents<Projectile>())
        projectile->OnBlocked();
    else
        shot.Destroy();
}
