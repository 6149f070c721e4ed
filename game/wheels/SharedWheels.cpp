#include "game/wheels/SharedWheels.h"

#include "engine/Describe.h"
#include "engine/Scenes.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/wheels/SpinnerWheel.h"

DESCRIBE(SharedWheels, Component)
ANYBODY_CALLS(SharedWheels, FinishWithSpinnerWheel, SyncShowSpinnerWheel)
MASTER_CALLS(SharedWheels, SyncSpinnerWheel)

void SharedWheels::SyncSpinnerWheel(int index) {
    StartRoutine(FindSpinnerWheel(index));
}

// The level may still be loading on this client.
Routine SharedWheels::FindSpinnerWheel(int index) {
    SpinnerWheel* wheel = nullptr;
    while (!(wheel = Scenes::FindFirst<SpinnerWheel>())) co_await NextFrame();
    wheel->SetRewardIndex(index);
}

void SharedWheels::SyncShowSpinnerWheel() {
    if (auto* wheel = Scenes::FindFirst<SpinnerWheel>()) wheel->ShowSpinningWheel();
}

void SharedWheels::FinishWithSpinnerWheel() {
    if (auto* wheel = Scenes::FindFirst<SpinnerWheel>()) wheel->IfOtherPlayerFinish = true;
}
