#include "game/modes/cart/SharedCartWaves.h"

#include "engine/Describe.h"
#include "game/modes/cart/CartDefenceGameControl.h"
#include "game/modes/cart/WaveControlCartDefence.h"

DESCRIBE(SharedCartWaves, Component, TriggeredWaveCartDefence, SpawnNextWaveSituation)

void SharedCartWaves::TriggeredWaveCartDefence(int orderNumber) {
    auto* stage = dynamic_cast<CartDefenceGameControl*>(GameControl::Instance.Get());
    if (!stage) return;
    for (auto& trigger : stage->WaveTriggerCartDefence)
        if (trigger && trigger->OrderNumber() == orderNumber) return trigger->DoOnTrigger();
}

void SharedCartWaves::SpawnNextWaveSituation() {
    WaveControlCartDefence* waves = WaveControlCartDefence::Instance.Get();
    if (waves) waves->StartRoutine(waves->SpawnNextWave(0));
}
