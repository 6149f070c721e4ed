#include "game/enemies/core/DangerSign.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/SceneObject.h"
#include "engine/rendering/Drawn.h"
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
static Vector3 Below(Vector3 place) {
    constexpr float plane = 1.5f;
    return {place.x, ScrollingLand::IsFlying() ? plane : 0, place.z};
}

DangerSign* DangerSign::Lay(const Template<DangerSign>& sign, Vector3 place, float seconds,
                            SceneObject& cause) {
    if (!sign || seconds <= 0) return nullptr;
    DangerSign* laid = Create(sign, Below(place));
    laid->cause = &cause;
    laid->hasCause = true;
    Show(*laid->object, seconds);
    return laid;
}

void DangerSign::Show(SceneObject& signs, float seconds, SceneObject* target) {
    signs.SetActive(true);
    for (DangerSign* sign : signs.GetAllInChildren<DangerSign>(true)) {
        sign->object->SetActive(true);
        sign->Seconds = seconds;
        sign->Target = target;
        sign->OnEnable();
    }
}

void DangerSign::OnEnable() {
    passed = 0;
    hasWarned = false;
    Fill();
}

void DangerSign::OnFrame() {
    if (hasCause && !cause) return End();
    if (!std::exchange(hasWarned, true))
        WarnBot(*object, ThreatKey, Target.Get(), object->Position());
    if (IsHeld() || Seconds <= 0) return;
    if (passed >= Seconds + Lasts) return End();
    passed += FrameTime();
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
    float part = Seconds > 0 ? Clamp01(passed / Seconds) : 1;
    if (disc) disc->SetLocalScale({part, part, 1});
    if (!fadesIn) return;
    constexpr float atFirst = 0.4f;
    for (Drawn* shown : object->GetAllInChildren<Drawn>())
        shown->material.color.a = Lerp(atFirst, 1, part);
}

void DangerSign::SetTimeLeft(float seconds) {
    passed = Seconds - seconds;
}

void DangerSign::SetRadius(float radius) {
    object->SetLocalScale(Vector3::One() * (2 * radius / Width));
}

void DangerSign::SetStrip(float width, float length) {
    object->SetLocalScale({width / Width, 1, length});
}

void DangerSign::StretchTo(Vector3 end) {
    Vector3 way = (end - object->Position()).Flat();
    if (way != Vector3{}) object->SetRotation(Quaternion::Look(way));
    float size = object->Parent() ? object->Parent()->Scale().z : 1;  // of the enemy that shows it
    object->SetLocalScale({object->LocalScale().x, 1, way.Length() / size});
}

float DangerSign::TimeLeft() const {
    return std::max(Seconds - passed, 0.0f);
}

float DangerSign::Radius() const {
    return object->Scale().x * Width / 2;
}

float DangerSign::Length() const {
    return Shape == DangerShape::Strip ? object->Scale().z : 0;
}

bool DangerSign::Covers(Vector3 place, float margin) const {
    Vector3 away = (place - object->Position()).Flat();
    float reach = Radius() + margin;
    if (Shape == DangerShape::Circle) return away.Length() < reach;
    float along = Dot(away, object->Forward()), aside = Dot(away, object->Right());
    return std::abs(aside) < reach && along > -margin && along < Length() + margin;
}
