#include "game/enemies/desert/GroundCracks.h"

#include <cmath>

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "game/enemies/core/RockAttack.h"
#include "game/stage/StagePause.h"

DESCRIBE(Crack, Component, CrackPath)
DESCRIBE(CrackControl, Component, crackPrefab, CrackParticlePrefab, RockAttackPrefab, speed,
         strength, length, WaitToDestroyTime, StartAnim)
DESCRIBE(CrackControlEmergeDelay, CrackControl)

static constexpr float Closed = 100;

void Crack::CheckContent(ContentReport& report) const {
    report.Check(CrackPath.size() == Points, "CrackPath needs exactly nine points");
}

void Crack::OnCreate() {
    for (int point = 0; point < Points; ++point) SetBlendWeight(point, Closed);
}

void Crack::SetBlendWeight(int point, float weight) {
    weights[size_t(point)] = weight;
    CrackPath[size_t(point)]->SetLocalScale({1 - weight / Closed, 1, 1});
}

void CrackControl::CheckContent(ContentReport& report) const {
    report.Check(speed > 0, "speed must be above 0");
}

CrackControl* CrackControl::Open(const Template<CrackControl>& crack, Vector3 from,
                                 Vector3 direction, float distance) {
    float points = std::trunc(2 * distance - 1);
    if (points < 1) return nullptr;
    CrackControl* opened = Create(
        crack, from.Flat(), Quaternion::Look(direction.Flat()) * Quaternion::Euler(0, -90, 0));
    if (!opened) return nullptr;
    opened->length = points;
    opened->StartAnim();
    return opened;
}

void CrackControl::StartAnim() {
    StopAllRoutines();
    for (SceneObject* child : std::vector<SceneObject*>(object->Children())) child->Destroy();
    StartRoutine(BlendShapeAnimation_Coroutine());
}

Vector3 CrackControl::PositionAt(float point) const {
    return object->Position() + object->Right() * (point * object->LocalScale().x);
}

// Where two pieces meet, both open together.
void CrackControl::SetPoint(size_t piece, int point, float weight) {
    pieces[piece]->SetBlendWeight(point, weight);
    if (point + 1 == Crack::Points && piece + 1 < pieces.size())
        pieces[piece + 1]->SetBlendWeight(0, weight);
}

// Cracks stop while the stage is paused.
static Routine NextUnpausedFrame() {
    do co_await NextFrame();
    while (IsStagePaused());
}

Routine CrackControl::Grow() {
    constexpr int step = Crack::Points - 1;
    pieces.clear();
    for (int i = 0; i < int(std::ceil(length / step)); ++i)
        pieces.push_back(Create(crackPrefab, PositionAt(float(i * step)),
                                Quaternion::Look(object->Right()), object));
    int count = 1;       // points so far, including the start
    float progress = 1;  // the fraction is how far the current point has opened
    for (size_t piece = 0; piece < pieces.size() && float(count) != length; ++piece) {
        for (int point = 1; point <= step && float(count) != length; ++point, ++count) {
            if (Chance().Range(0, 2) == 0)
                Create(CrackParticlePrefab, pieces[piece]->CrackPath[size_t(point)]->Position(), {},
                       object);
            float opening = progress - std::floor(progress);
            bool isPassed = point < int(progress) - step * int(piece);
            while (opening < 1 && !isPassed) {
                SetPoint(piece, point, Lerp(Closed, Closed - strength, opening));
                progress += FrameTime() * speed;
                opening += FrameTime() * speed;
                co_await NextUnpausedFrame();
            }
            SetPoint(piece, point, Closed - strength);
        }
    }
    rocks = Create(RockAttackPrefab, PositionAt(length),
                   object->Rotation() * Quaternion::Euler(0, 180, 0));
}

Routine CrackControl::WaitForRocks() {
    for (; WaitToDestroyTime > 0; co_await NextUnpausedFrame()) WaitToDestroyTime -= FrameTime();
}

Routine CrackControl::BlendShapeAnimation_Coroutine() {
    co_await Grow();
    if (rocks) rocks->SetParent(object);
    co_await WaitForRocks();
    if (Animator* animator = rocks ? rocks->Get<Animator>() : nullptr) animator->SetTrigger("Hide");
    for (float closed = 0; closed < 1; closed += FrameTime()) {
        for (const Ref<Crack>& piece : pieces)
            for (int point = 0; point < Crack::Points; ++point)
                piece->SetBlendWeight(point, Lerp(piece->GetBlendWeight(point), Closed, closed));
        co_await NextUnpausedFrame();
    }
    object->DestroyAfter(0.1f);
}

Routine CrackControlEmergeDelay::BlendShapeAnimation_Coroutine() {
    co_await Grow();
    Ref<RockAttack> attack = rocks ? rocks->Get<RockAttack>() : nullptr;
    if (attack) attack->Prepare();
    co_await WaitForRocks();
    if (attack) attack->Attack();
    object->Destroy();
}
