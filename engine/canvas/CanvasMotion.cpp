#include "engine/canvas/CanvasMotion.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Rect.h"

DESCRIBE(CanvasMotion, CanvasPart, pulse, seconds)

static constexpr float ShakeTime = 0.2f, ShakeWidth = 12;
static constexpr float GrowTime = 0.3f, GrowPeak = 1.12f;
static constexpr float PopTime = 0.3f;
static constexpr float RiseTime = 0.25f, RiseFrom = -60;
static constexpr float FlyTime = 0.2f;
static constexpr float TurnTime = 0.4f;

static CanvasMotion& MotionOf(SceneObject& object) {
    CanvasMotion* motion = object.Get<CanvasMotion>();
    return motion ? *motion : *object.Add<CanvasMotion>();
}

void CanvasMotion::Shake(SceneObject& object) {
    MotionOf(object).shakenAt = UnscaledTime();
}
void CanvasMotion::Grow(SceneObject& object) {
    MotionOf(object).grownAt = UnscaledTime();
}
void CanvasMotion::Pop(SceneObject& object, float growth) {
    CanvasMotion& motion = MotionOf(object);
    motion.poppedAt = UnscaledTime();
    motion.popGrowth = growth;
}
void CanvasMotion::Rise(SceneObject& object, float delay) {
    MotionOf(object).risenAt = UnscaledTime() + delay;
}

void CanvasMotion::FlyFrom(SceneObject& object, const SceneObject& other) {
    const Rect *to = Rect::Of(object), *from = Rect::Of(other);
    CanvasMotion& motion = MotionOf(object);
    motion.flownAt = UnscaledTime();
    motion.flownFrom = to->FromScreen(from->ToScreen(from->Center())) - to->Center();
}

void CanvasMotion::RiseInTurn(SceneObject& parent) {
    float delay = 0;
    for (SceneObject* child : std::vector(parent.Children())) {
        if (!child->IsActiveSelf()) continue;
        Rise(*child, delay);
        delay = std::min(delay + 0.04f, 0.25f);
    }
}

void CanvasMotion::TurnOver(SceneObject& object, std::function<void()> showOtherSide) {
    CanvasMotion& motion = MotionOf(object);
    StopRoutine(motion.turningOver);
    if (!object.IsActive()) return showOtherSide();
    motion.turnedAt = UnscaledTime();
    motion.turningOver = motion.StartRoutine(motion.ShowOtherSideHalfway(std::move(showOtherSide)));
}

Routine CanvasMotion::ShowOtherSideHalfway(std::function<void()> showOtherSide) {
    co_await RealSeconds(TurnTime / 2);
    showOtherSide();
}

static float EaseOut(float progress) {
    return 1 - (1 - progress) * (1 - progress);
}

// Grows from nothing to slightly too large, then settles.
static float GrowthAt(float progress) {
    constexpr float top = 2 / 3.0f;
    return progress < top ? GrowPeak * EaseOut(progress / top)
                          : Lerp(GrowPeak, 1, EaseOut((progress - top) / (1 - top)));
}

void CanvasMotion::CheckContent(ContentReport& report) const {
    report.Check(seconds > 0, "seconds must be above 0");
}

void CanvasMotion::Apply(CanvasState& state, const Rect& rect) const {
    double now = UnscaledTime();
    auto progressSince = [&](double start, float length) {  // 1 if finished or never started
        return start < 0 ? 1 : std::min(float((now - start) / length), 1.0f);
    };
    if (float progress = progressSince(shakenAt, ShakeTime); progress < 1)
        state.Move({ShakeWidth * std::sin(progress * 4 * Pi), 0});
    if (float progress = progressSince(grownAt, GrowTime); progress < 1)
        state.Grow(GrowthAt(progress), rect.Center());
    if (float progress = progressSince(poppedAt, PopTime); progress < 1)
        state.Grow(1 + popGrowth * std::sin(progress * Pi), rect.Center());
    if (float progress = progressSince(risenAt, RiseTime); progress < 1) {
        float shown = EaseOut(std::max(progress, 0.0f));
        state.Move({0, RiseFrom * (1 - shown)});
        state.opacity *= shown;
    }
    if (float progress = progressSince(turnedAt, TurnTime); progress < 1)
        state.Narrow(std::abs(std::cos(progress * Pi)), rect.Center());
    if (float progress = progressSince(flownAt, FlyTime); progress < 1)
        state.Move(flownFrom * (1 - EaseOut(progress)));
    if (pulse != 0) {
        float progress = float(std::fmod(now, seconds)) / seconds;
        state.Grow(1 + pulse * (0.5f - 0.5f * std::cos(progress * 2 * Pi)), rect.Center());
    }
}
