#include "engine/canvas/CanvasMotion.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Rect.h"

DESCRIBE(CanvasMotion, CanvasPart, pulse, seconds)

static constexpr float ShakeTime = 0.2f, ShakeWidth = 12;
static constexpr float GrowTime = 0.3f, GrownMost = 1.12f;
static constexpr float JumpTime = 0.3f;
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
void CanvasMotion::Jump(SceneObject& object, float height) {
    CanvasMotion& motion = MotionOf(object);
    motion.jumpedAt = UnscaledTime();
    motion.jumpHeight = height;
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
    motion.turningOver = motion.StartRoutine(motion.AtEdge(std::move(showOtherSide)));
}

Routine CanvasMotion::AtEdge(std::function<void()> showOtherSide) {
    co_await RealSeconds(TurnTime / 2);
    showOtherSide();
}

static float EaseOut(float part) {
    return 1 - (1 - part) * (1 - part);
}

// Grows from nothing to slightly too large, then settles.
static float GrownTo(float part) {
    constexpr float top = 2 / 3.0f;
    return part < top ? GrownMost * EaseOut(part / top)
                      : Lerp(GrownMost, 1, EaseOut((part - top) / (1 - top)));
}

void CanvasMotion::CheckContent(ContentReport& report) const {
    report.Check(seconds > 0, "seconds must be above 0");
}

void CanvasMotion::Apply(CanvasState& state, const Rect& rect) const {
    double now = UnscaledTime();
    auto since = [&](double start, float length) {  // 1 if finished or never started
        return start < 0 ? 1 : std::min(float((now - start) / length), 1.0f);
    };
    if (float part = since(shakenAt, ShakeTime); part < 1)
        state.Move({ShakeWidth * std::sin(part * 4 * Pi), 0});
    if (float part = since(grownAt, GrowTime); part < 1) state.Grow(GrownTo(part), rect.Center());
    if (float part = since(jumpedAt, JumpTime); part < 1)
        state.Grow(1 + jumpHeight * std::sin(part * Pi), rect.Center());
    if (float part = since(risenAt, RiseTime); part < 1) {
        float shown = EaseOut(std::max(part, 0.0f));
        state.Move({0, RiseFrom * (1 - shown)});
        state.opacity *= shown;
    }
    if (float part = since(turnedAt, TurnTime); part < 1)
        state.Narrow(std::abs(std::cos(part * Pi)), rect.Center());
    if (float part = since(flownAt, FlyTime); part < 1) state.Move(flownFrom * (1 - EaseOut(part)));
    if (pulse != 0) {
        float part = float(std::fmod(now, seconds)) / seconds;
        state.Grow(1 + pulse * (0.5f - 0.5f * std::cos(part * 2 * Pi)), rect.Center());
    }
}
