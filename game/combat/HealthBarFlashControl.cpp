#include "game/combat/HealthBarFlashControl.h"

#include "engine/SceneObject.h"
#include "engine/canvas/Image.h"
#include "game/services/TextFlash.h"

DESCRIBE(HealthBarFlash, Component, _scale)
DESCRIBE(HealthBarFlashControl, Component)

void HealthBarFlash::OnFirstFrame() {
    _image = object->Get<Image>();
    _scaleReset = _scale;
}

void HealthBarFlash::ShowAlpha(float alpha) {
    _image->color.a = _alpha = alpha;
}

void HealthBarFlash::ShowScale(float scale) {
    _scale = scale;
    object->Parent()->SetLocalScale(Vector3::One() * scale);
}

void HealthBarFlash::Flash() {
    if (!_image) return;
    ShowAlpha(0.9f);
    ShowScale(_scaleReset);
    _lerpAlpha = _lerpScale = true;
}

void HealthBarFlash::OnFrame() {
    float fraction = FrameTime() * 5;
    if (_lerpAlpha) {
        _lerpAlpha = _alpha > 0.01f;
        ShowAlpha(_lerpAlpha ? Lerp(_alpha, 0, fraction) : 0);
    }
    if (_lerpScale) {
        _lerpScale = _scale > 1.01f;
        ShowScale(_lerpScale ? Lerp(_scale, 1, fraction) : 1);
    }
}

void HealthBarFlashControl::OnCreate() {
    if (!Instance) Instance = this;
}

void HealthBarFlashControl::AddHealthBarFlash(SceneObject* character, Ref<::HealthBarFlash> flash) {
    if (!_healthBarFlash.Has(character)) _healthBarFlash[character] = flash;
}
void HealthBarFlashControl::AddTextFlash(SceneObject* character, Ref<TextFlash> flash) {
    if (!_healthBarTexts.Has(character)) _healthBarTexts[character] = flash;
}

void HealthBarFlashControl::HealthBarFlash(SceneObject* character) {
    if (auto* flash = _healthBarFlash.Find(character); flash && *flash) (*flash)->Flash();
}
void HealthBarFlashControl::HealthTextFlash(SceneObject* character) {
    if (auto* flash = _healthBarTexts.Find(character); flash && *flash) (*flash)->Flash();
}

void HealthBarFlashControl::ClearDictionaries() {
    _healthBarFlash.Clear();
    _healthBarTexts.Clear();
}
