#include "game/skills/encounters/HealStone.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Log.h"
#include "engine/Scenes.h"
#include "engine/rendering/ParticleEffect.h"
#include "engine/sound/Sound.h"
#include "game/services/ScreenControl.h"
#include "game/skills/encounters/TotemHelpChose.h"

DESCRIBE(HealStoneNew, Encounter)
DESCRIBE(HealstoneAnimControl, Component, _Speed, _Curve, _Distance, _CubeParts, _InnerGlow,
         _Highlight, _GlowFrom, _GlowTo, _HighlightFrom, _HighlightTo, _ShockwaveBoundary,
         _ShockwavePrefab, _HealParticle, _totemFireParticle, _totemFireElements)

void HealStoneNew::OnTouched() {
    auto* blessing = Scenes::FindFirst<TotemHelpChose>();
    if (!blessing)
        return LogError(object->name, " needs a TotemHelpChose in the scene to offer a blessing");
    ScreenControl::Instance->ShowScreen("TotemHelpChose");
    Sound::Play("LevelUpPanel");
    blessing->SetUpTotemHelpChose();
}

void HealstoneAnimControl::CheckContent(ContentReport& report) const {
    report.Check(_Speed > 0, "_Speed must be above 0");
}

void HealstoneAnimControl::OnFirstFrame() {
    for (auto& part : _CubeParts) _animRootPositions.push_back(part->LocalPosition());
}

void HealstoneAnimControl::Pose(float opened) {
    for (size_t i = 0; i < _CubeParts.size(); ++i) {
        Vector3 rest = _animRootPositions[i];
        _CubeParts[i]->SetLocalPosition(rest + rest.Normalized() * (_Distance * Clamp01(opened)));
    }
    for (auto& part : _InnerGlow) part->material.glow = Lerp(_GlowFrom, _GlowTo, opened);
    for (auto& part : _Highlight) part->material.glow = Lerp(_HighlightFrom, _HighlightTo, opened);
}

void HealstoneAnimControl::StartHelingEffect() {
    StartRoutine(Open());
}

Routine HealstoneAnimControl::Open() {
    bool wasWide = false;
    for (float progress = 0; progress <= 1; progress += FrameTime() * _Speed) {
        float opened = _Curve.At(progress);
        Pose(opened);
        bool isWide = opened > _ShockwaveBoundary;
        if (isWide && !wasWide) SendShockwave();
        wasWide = isWide;
        co_await NextFrame();
    }
    Pose(_Curve.At(1));
}

void HealstoneAnimControl::SendShockwave() {
    Vector3 ground = object->Position().Flat() + Vector3::Up() * 0.01f;
    Sound::Play("Regenerate_Cube_Anim");
    if (SceneObject* ring = Create(_ShockwavePrefab, ground)) ring->DestroyAfter(3);
    _HealParticle->Play();
}

void HealstoneAnimControl::OffVisualEffect() {
    StartRoutine(Extinguish());
}

Routine HealstoneAnimControl::Extinguish() {
    for (auto& fire : _totemFireParticle) fire->SetLooping(false);
    co_await Seconds(1);
    for (auto& element : _totemFireElements) element->SetActive(false);
    for (auto& part : _Highlight) part->object->SetActive(false);
}
