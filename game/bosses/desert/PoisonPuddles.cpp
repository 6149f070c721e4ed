#include "game/bosses/desert/PoisonPuddles.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Input.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/physics/Physics.h"
#include "engine/rendering/Camera.h"
#include "game/services/GameObjectPoolManager.h"
#include "game/stage/StagePause.h"
#include "game/stage/sound/OneTimeSound.h"

DESCRIBE(PoisonPuddle, Component, _BubblePrefab, BubblesEnabled, MinBubblesAtOneTime,
         MaxBubblesAtOneTime, MinBubbleSize, MaxBubbleSize, MinWaitTime, MaxWaitTime, Radius,
         BubbleHeight, Duration, LowerSpeed, LowerHeight)
DESCRIBE(PoisonPuddleNew, PoisonPuddle, _puddle, _puddleRadius, _puddleScaleSpeed)

PoisonPuddle::PoisonPuddle() = default;
PoisonPuddle::~PoisonPuddle() = default;

void PoisonPuddle::CheckContent(ContentReport& report) const {
    report.Check(MinWaitTime > 0 && LowerSpeed > 0, "MinWaitTime and LowerSpeed must be above 0");
}

void PoisonPuddle::OnFirstFrame() {
    if (BubblesEnabled) {
        _bubblePool = std::make_unique<GameObjectPoolManager>("BubblePool", 8, _BubblePrefab);
        bubblingSound = OneTimeSound::PlaySingleSound_Looped("Scorpion_Boss_Acid_Bubbles");
        StartRoutine(Bubble());
    }
    StartRoutine(DryUp());
}

void PoisonPuddle::OnFrame() {
    constexpr float lowest = -1.5f;
    if (object->Position().y <= lowest) object->Destroy();
}

void PoisonPuddle::OnDestroy() {
    if (_bubblePool) _bubblePool->DesposePool();
}

void PoisonPuddle::SetHarmful(bool hurts) {
    for (Collider* collider : object->GetAllInChildren<Collider>()) collider->SetEnabled(hurts);
}

Routine PoisonPuddle::Bubble() {
    while (IsGrowing()) co_await NextFrame();
    while (true) {
        for (int left = Chance().Range(MinBubblesAtOneTime, MaxBubblesAtOneTime + 1); left > 0;
             --left) {
            SceneObject* bubble = _bubblePool->GetObject();
            if (!bubble) co_return;
            float distance = Chance().Range(0.0f, Radius);
            Vector3 offset =
                Quaternion::Euler(0, Chance().Range(0.0f, 360.0f), 0) * Vector3{0, 0, distance};
            bubble->SetActive(false);  // restarts its animation
            bubble->SetParent(object);
            bubble->SetLocalPosition(offset + Vector3{0, BubbleHeight * distance, 0});
            bubble->SetLocalScale(Vector3::One() * Chance().Range(MinBubbleSize, MaxBubbleSize));
            bubble->SetActive(true);
        }
        co_await Seconds(Chance().Range(MinWaitTime, MaxWaitTime));
    }
}

Routine PoisonPuddle::DryUp() {
    while (Duration > 0) {
        if (!IsStagePaused()) Duration -= FrameTime();
        co_await NextFrame();
    }
    SetHarmful(false);
    for (float progress = 0; progress < 1; progress += FrameTime() * LowerSpeed) {
        object->SetPosition(object->Position() - Vector3{0, LowerHeight * progress, 0});
        co_await NextFrame();
    }
    object->Destroy();
}

void PoisonPuddleNew::OnFrame() {
    PoisonPuddle::OnFrame();
    if (!_isPuddleScaling) return;
    Vector3 fullScale{_puddleRadius, 1, _puddleRadius};
    Vector3 scale =
        Lerp(_puddle->LocalScale(), fullScale, Clamp01(_puddleScaleSpeed * FrameTime()));
    _isPuddleScaling = Distance(scale, fullScale) > 0.01f;
    _puddle->SetLocalScale(_isPuddleScaling ? scale : fullScale);
    if (!_isPuddleScaling) SetHarmful(true);
}
