#include "game/enemies/snow/TntEnemy.h"

#include "engine/Clock.h"
#include "engine/Scenes.h"
#include "engine/navigation/Agent.h"
#include "engine/physics/Collider.h"
#include "engine/rendering/Figure.h"
#include "game/combat/Steering.h"
#include "game/enemies/core/Fuse.h"
#include "game/stage/AutoMoveDetect.h"
#include "game/stage/StagePause.h"

DESCRIBE(TntEnemy, PursuingEnemy, TntCart)
DESCRIBE(BearTnt, Component, Speed)

void TntEnemy::OnFirstFrame() {
    PursuingEnemy::OnFirstFrame();
    fuse = object->Get<Fuse>();
    _bearTntSC = object->GetInChildren<BearTnt>();
}

void TntEnemy::PlayDeathAnimation() {
    PursuingEnemy::PlayDeathAnimation();
    fuse->Light();
    _bearTntSC->SetCanMove();
}

void TntEnemy::OnFrame() {
    PursuingEnemy::OnFrame();
    if (!IsAlive() || !fuse->HasBurst()) return;
    if (TntCart->IsActive()) {
        TntCart->SetActive(false);
        object->Get<Figure>()->shadow = 0;
        StartRoutine(Vanish());
    }
    if (_bearTntSC->IsGone() && !fuse->Blast->IsEnabled()) object->Destroy();
}

Routine TntEnemy::Vanish() {
    constexpr float maxEscapeTime = 10;  // seconds that the cub has to get away
    co_await Seconds(maxEscapeTime);
    object->Destroy();
}

void BearTnt::SetCanMove() {
    _canMove = true;
    Vector3 end = LevelToMatrix::Instance->EndPosition->Position();
    object->Get<Agent>()->SetEnabled(true);
    object->Get<Agent>()->SetDestination({5.5f, 0, end.z});
}

void BearTnt::OnFrame() {
    Agent& agent = *object->Get<Agent>();
    agent.isHeld = IsStagePaused();
    if (!_canMove || agent.isHeld) return;
    if (_goToEnd) return LeapOver();
    if (agent.HasDestination()) return;
    _goToEnd = true;
    gate = object->Position();
    agent.SetEnabled(false);
}

void BearTnt::LeapOver() {
    constexpr float width = 2.4f, height = 1.6f;
    auto* exit = Scenes::FindFirst<EndAutoMove>();
    Vector3 end = (exit ? exit->object->Position() : gate).Flat() + Vector3{0, 0, 3.5f};
    Vector3 next = MoveTowards(object->Position().Flat(), end, Speed * FrameTime());
    float progress = Clamp01(Distance(next, gate.Flat()) / width);
    object->SetPosition(next + Vector3{0, gate.y + 4 * height * progress * (1 - progress), 0});
    TurnTowards(*object, Vector3::Forward(), 360 * FrameTime());
    isGone = next == end;
    if (isGone) object->SetActive(false);
}
