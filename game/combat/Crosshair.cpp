#include "game/combat/Crosshair.h"

#include "engine/SceneObject.h"
#include "engine/StartOver.h"
#include "engine/animation/Animator.h"
#include "engine/rendering/Camera.h"

DESCRIBE(Crosshair, Component, crosshair)
STARTS_OVER(Crosshair, lastActive)

void Crosshair::OnFirstFrame() {
    anim = object->Get<Animator>();
}

void Crosshair::OnFrame() {
    if (!isActive) return;
    object->SetPosition(object->Parent()->Position().Flat());  // on the ground, even during a leap
    if (Camera* camera = Camera::Main())
        object->SetRotation(Quaternion::Look(-camera->object->Forward()));
}

void Crosshair::Hide() {
    if (crosshair) crosshair->SetActive(false);
    isActive = false;
}

void Crosshair::Activate() {
    for (auto& marker : lastActive)
        if (marker && marker != this) marker->Hide();
    lastActive = {Ref<Crosshair>(this)};
    if (crosshair) crosshair->SetActive(true);
    if (!std::exchange(isActive, true) && anim) anim->SetTrigger("Open");
}

void Crosshair::Deactivate() {
    for (auto& marker : lastActive)
        if (marker) marker->Hide();
    lastActive.clear();
}
