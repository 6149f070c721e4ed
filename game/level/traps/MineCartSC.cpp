#include "game/level/traps/MineCartSC.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Scenes.h"
#include "engine/StartOver.h"
#include "engine/animation/Animator.h"
#include "game/stage/Roster.h"
#include "game/stage/StagePause.h"

DESCRIBE(MineCartSC, Component, Timer, Order, DelayForSecondTrain, SetArrived)
DESCRIBE(CartTrack, Component, way)
STARTS_OVER(MineCartSC, Up, hasStarted)

void MineCartSC::CheckContent(ContentReport& report) const {
    report.Check(Order >= 1 && Order <= 4, "Order must lie between 1 and 4");
}

void MineCartSC::Initialize() {
    _anim = object->Get<Animator>();
    _timer = Timer + (IsSecond() ? DelayForSecondTrain : 0);
    HasStarted() = false;
    Up = true;
}

void MineCartSC::OnFrame() {
    if (Roster::Present && Roster::Present->EnemyDictionary.IsEmpty()) return Initialize();
    bool isItsTurn = (Order <= 2) == Up;
    if (IsStagePaused() || !isItsTurn || HasStarted() || (_timer -= FrameTime()) > 0) return;
    HasStarted() = true;
    _anim->SetTrigger("Start");
}

void MineCartSC::SetArrived() {
    _timer = Timer + (IsSecond() ? DelayForSecondTrain : 0);
    if (!IsSecond()) return;
    hasStarted = {};
    bool isFirstPair = Order == 2;
    for (MineCartSC* cart : Scenes::FindAll<MineCartSC>())
        if ((cart->Order <= 2) != isFirstPair) Up = !isFirstPair;
}

void MineCartSC::OnDisable() {
    object->SetLocalPosition({});
}

void CartTrack::ReceiveTiles(const std::vector<Vector3>& middles) {
    if (!middles.empty()) object->SetPosition((middles.front() + middles.back()) * 0.5f);
}

void CartTrack::OnFirstFrame() {
    if (Scenes::FindFirst<CartTrack>() == this) return;
    way->SetLocalRotation(Quaternion::Euler(0, 180, 0));
    for (MineCartSC* cart : object->GetAllInChildren<MineCartSC>()) cart->Order += 2;
}
