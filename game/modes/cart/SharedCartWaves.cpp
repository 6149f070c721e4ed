#include "game/modes/cart/SharedCartWaves.h"

#include "engine/Describe.h"
#include "engine/Scenes.h"
#include "game/modes/cart/CartDefenceGameControl.h"
#include "game/modes/cart/WaveControlCartDefence.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/services/InGameEvents.h"

DESCRIBE(SharedCartWaves, Component)
ANYBODY_CALLS(SharedCartWaves, InitializeLevelParametersForWavecartDefence,
              TriggeredWaveCartDefence)
MASTER_CALLS(SharedCartWaves, SpawnNextWaveSituation)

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

void SharedCartWaves::InitializeLevelParametersForWavecartDefence() {
    StartRoutine(RegisterWave());
}

Routine SharedCartWaves::RegisterWave() {
    while (!WaveControlCartDefence::Instance) co_await NextFrame();
    Ref<WaveControlCartDefence> waves = WaveControlCartDefence::Instance;
    int next = waves->CurrentWaveIndex;
    int enemies = waves->NumberOfEnemiesInWave((next > 0 ? next : waves->NumberOfWaves()) - 1);
    while (waves && int(Scenes::FindAllByTag("Enemy").size()) < enemies) co_await NextFrame();
    if (!waves || !GameControl::Instance) co_return;
    GameControl::Instance->InitializeLevelParameters();
    InGameEvents::WaveSpawned();
}
