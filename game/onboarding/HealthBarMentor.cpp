#include "game/onboarding/HealthBarMentor.h"

#include "engine/Scenes.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Rect.h"
#include "game/GameSettings.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/HealthBarFlashControl.h"
#include "game/combat/HealthUI.h"
#include "game/onboarding/FakeCoop.h"
#include "game/onboarding/Mentor.h"
#include "game/services/StringBuffers.h"
#include "game/services/TextFlash.h"
#include "game/stage/CinematicScene.h"

DESCRIBE(HealthBarMentor, Component, TextPosition, _healthSlider, _hpText, lerpSpeed, offset,
         fadeDistance, canvasGroup, _healthBarFlash, _textFlash)

void HealthBarMentor::OnEnable() {
    Scenes::loaded.Add(this, &HealthBarMentor::OnSceneLoaded);
}
void HealthBarMentor::OnDisable() {
    Scenes::loaded.Remove(this, &HealthBarMentor::OnSceneLoaded);
}

void HealthBarMentor::OnSceneLoaded(const std::string&) {
    _gate = Scenes::FindByTag("Gate");
    canvasGroup->Show();
}

void HealthBarMentor::ShowOver(SceneObject& target) {
    if (auto* bar = Create(TemplateNamed<HealthBarMentor>("HealthBarMentor")))
        bar->SetTarget(target);
}

void HealthBarMentor::SetTarget(SceneObject& target) {
    _mentorTarget = target.Get<Mentor>();
    _fakeCoopTarget = target.Get<FakeCoop>();
    HealthBarFlashControl* flashes = HealthBarFlashControl::Instance.Get();
    if (!flashes) return;
    flashes->AddHealthBarFlash(&target, _healthBarFlash);
    flashes->AddTextFlash(&target, _textFlash);
}

void HealthBarMentor::OnFirstFrame() {
    Rect::Of(*object)->SetAnchors(Vector2{0, 0});
    _gate = Scenes::FindByTag("Gate");
}

// The room's canvas may appear later than the character this bar belongs to.
void HealthBarMentor::FindCanvas() {
    SceneObject* canvas = Scenes::FindByTag("Canvas");
    if (!canvas) return;
    _canvasRectTransform = Rect::Of(*canvas);
    MoveToLayer(*object, "HealthBarParent", false);
}

void HealthBarMentor::ShowHealth(int health, int maxHealth) {
    _healthSlider->fill = maxHealth > 0 ? Clamp01(float(health) / float(maxHealth)) : 0;
    _hpText->SetText(StringBuffers::Instance()->Buffer50000[std::max(health, 0)]);
}

void HealthBarMentor::OnFrame() {
    if (!GameSettings::IsSinglePlayer()) return;
    if (!_canvasRectTransform) FindCanvas();
    if (_mentorTarget)
        ShowHealth(_mentorTarget->CurrentHP, _mentorTarget->MaxHP);
    else if (_fakeCoopTarget)
        ShowHealth(_fakeCoopTarget->Stats()->CurrentHP, _fakeCoopTarget->Stats()->MaxHealth);
    else
        object->Destroy();
}

void HealthBarMentor::OnLateFrame() {
    if (CinematicScene::Instance || !_canvasRectTransform) return;
    Ref<SceneObject> point;
    if (_mentorTarget)
        point = _mentorTarget->HealthBarPosition;
    else if (_fakeCoopTarget)
        point = _fakeCoopTarget->Stats()->HealthBarPosition;
    if (!point) return;
    Rect& rect = *Rect::Of(*object);
    Vector2 goal = WorldToCanvas(*_canvasRectTransform, point->Position());
    rect.SetOffset(Lerp(rect.Offset(), goal, Clamp01(lerpSpeed * FrameTime())));
    if (_fakeCoopTarget) FadeNearGate(*canvasGroup, _gate, point->Position(), offset, fadeDistance);
}
