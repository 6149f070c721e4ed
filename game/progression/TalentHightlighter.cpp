#include "game/progression/TalentHightlighter.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/canvas/CanvasMotion.h"
#include "engine/canvas/Image.h"
#include "engine/sound/Sound.h"
#include "game/menu/NavigationControl.h"
#include "game/progression/NewTalentScreenControl.h"
#include "game/progression/UITalentNew.h"

DESCRIBE(TalentHightlighter, Component, _highlighterImage, _numberOfTimesToHighlightBeforeFinish,
         _numberOfTimesToHighlight, _maxHighlightAlpha, _highlightSpeed, _blinkSpeed)

void TalentHightlighter::OnCreate() {
    if (!Instance) Instance = this;
}

void TalentHightlighter::StartHighlightAnim(UITalentNew& target) {
    SetRunning(true);
    StartRoutine(Run(&target));
}

void TalentHightlighter::SetRunning(bool isRunning) {
    if (std::exchange(IsAnimationStarted, isRunning) == isRunning) return;
    if (NavigationControl::Instance) NavigationControl::Instance->IsEnabled = !isRunning;
}

Routine TalentHightlighter::Run(Ref<UITalentNew> target) {
    std::vector<Ref<UITalentNew>> tiles = NewTalentScreenControl::Instance->TalentImages();
    for (int jump = 0; jump < _numberOfTimesToHighlightBeforeFinish; ++jump) {
        // Keeps the current tile at the end of the list, so it can't be picked twice in a row.
        std::swap(tiles[size_t(Chance().Range(0, int(tiles.size()) - 1))], tiles.back());
        MoveTo(*tiles.back());
        co_await Fade(0, _maxHighlightAlpha, _highlightSpeed);
        _highlighterImage->color.a = 0;
        Sound::Play("Skill_Shuffle");
        co_await NextFrame();
    }
    MoveTo(*target);
    for (int left = _numberOfTimesToHighlight; left > 0; --left) {
        if (left == 1) CanvasMotion::Pop(*target->object);
        co_await Fade(0, _maxHighlightAlpha, _blinkSpeed);
        co_await Fade(_maxHighlightAlpha, 0, _blinkSpeed);
        co_await NextFrame();
    }
    co_await Seconds(0.1f);
    SetRunning(false);
    target->AcquireTalent();
}

void TalentHightlighter::MoveTo(const UITalentNew& tile) {
    _highlighterImage->object->SetPosition(tile.object->Position());
}

Routine TalentHightlighter::Fade(float from, float to, float speed) {
    for (float progress = 0; progress < 1;) {
        progress += speed * FrameTime();
        _highlighterImage->color.a = Lerp(from, to, Clamp01(progress));
        co_await NextFrame();
    }
}
