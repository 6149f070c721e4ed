#include "game/enemies/core/DangerSign.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/SceneObject.h"
#include "engine/rendering/Drawable.h"
#include "game/combat/EnemyBehavior.h"
#include "game/enemies/core/WarnBot.h"
#include "game/stage/ScrollingLand.h"
#include "game/stage/StagePause.h"

DESCRIBE_ENUM(DangerShape, Circle, Strip)
DESCRIBE(DangerSign, Component, Shape, Width, Seconds, Lasts, ThreatKey, disc, fadesIn)

void DangerSign::CheckContent(ContentReport& report) const {
    report.Check(Width > 0, "Width must be above 0");
}

// In plane mode, signs are at the hero's height; on the ground they would appear beside him.
static Vector3 SignPosition(Vector3 position) {
    constexpr float planeHeight = 1.5f;
    return {position.x, ScrollingLand::IsFlying() ? planeHeight : 0, position.z};
}

DangerSign* DangerSign::Lay(const Template<DangerSign>& sign, Vector3 position, float seconds,
                            SceneObject& cause) {
    if (!sign || seconds <= 0) return nullptr;
    DangerSign* created = Create(sign, SignPosition(position));
    created->cause = &cause;
    created->hasCause = true;
    Show(*created->object, seconds);
    return created;
}

void DangerSign::Show(SceneObject& signs, float seconds) {
    signs.SetActive(true);
    for (DangerSign* sign : signs.GetAllInChildren<DangerSign>(true)) {
        sign->object->SetActive(true);
        sign->Seconds = seconds;
        sign->OnEnable();
    }
}

void DangerSign::OnEnable() {
    elapsed = 0;
    hasWarned = false;
    Fill();
}

void DangerSign::OnFrame() {
    if (hasCause && !cause) return End();
    if (!std::exchange(hasWarned, true))
        WarnBot(*object, ThreatKey, Target.Get(), object->Position());
    if (IsHeld() || Seconds <= 0) return;
    if (elapsed >= Seconds + Lasts) return End();
    elapsed += FrameTime();
    Fill();
}

void DangerSign::End() {
    object->Parent() ? object->SetActive(false) : object->Destroy();
}

bool DangerSign::IsHeld() const {
    auto* enemy = (cause ? *cause : *object).GetInParents<EnemyBehavior>();
    return enemy ? enemy->IsHeld() : IsStagePaused();
}

void DangerSign::Fill() {
    float progress = Seconds > 0 ? Clamp01(elapsed / Seconds) : 1;
    if (disc) disc->SetLocalScale({progress, progress, 1});
    if (!fadesIn) return;
    constexpr float initialAlpha = 0.4f;
    for (Drawable* drawable : object->GetAllInChildren<Drawable>())
        drawable->material.color.a = Lerp(initialAlpha, 1, progress);
}

void DangerSign::SetTimeLeft(float seconds) {
    elapsed = Seconds - seconds;
}

void DangerSign::SetRadius(float radius) {
    object->SetLocalScale(Vector3::One() * (2 * radius / Width));
}

void DangerSign::SetStrip(float width, float length) {
    object->SetLocalScale({width / Width, 1, length});
}

void DangerSign::StretchTo(Vector3 end) {
    Vector3 toEnd = (end - object->Position()).Flat();
    if (toEnd != Vector3{}) object->SetRotation(Quaternion::Look(toEnd));
    float size = object->Parent() ? object->Parent()->Scale().z : 1;  // of the enemy that shows it
    object->SetLocalScale({object->LocalScale().x, 1, toEnd.Length() / size});
}

float DangerSign::TimeLeft() const {
    return std::max(Seconds - elapsed, 0.0f);
}

float DangerSign::Radius() const {
    return object->Scale().x * Width / 2;
}

float DangerSign::Length() const {
    return Shape == DangerShape::Strip ? object->Scale().z : 0;
}

bool DangerSign::Covers(Vector3 position, float margin) const {
    Vector3 offset = (position - object->Position()).Flat();
    float reach = Radius() + margin;
    if (Shape == DangerShape::Circle) return offset.Length() < reach;
    float along = Dot(offset, object->Forward()), aside = Dot(offset, object->Right());
    return std::abs(aside) < reach && along > -margin && along < Length() + margin;
}
