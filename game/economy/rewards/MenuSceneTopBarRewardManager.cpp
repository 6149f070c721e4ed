#include "game/economy/rewards/MenuSceneTopBarRewardManager.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/sound/Sound.h"
#include "game/GameSettings.h"
#include "game/economy/rewards/RewardsParticleMenuScene.h"

DESCRIBE(MenuSceneTopBarRewardManager, Component, CoinPrefab, XPPrefab, GemsPrefab,
         FinalCoinPosOnCanvas, FinalXpPosOnCanvas, _finalGemPosOnCanvas, WinCoinsNumber,
         LoseCoinsNumber, WinXpNumber, LoseXpNumber, WinGemNumber, LoseGemNumber, RandomAround)
DESCRIBE_MORE(MenuSceneTopBarRewardManager, TimeToSpawnNextCoin, TimeToSpawnNextXp,
              TimeToSpawnNextGem, PosZOnScene, Won, CanSpawnXP, CanSpawnGems)

void MenuSceneTopBarRewardManager::OnCreate() {
    if (!Instance) Instance = this;
}

void MenuSceneTopBarRewardManager::OnFrame() {
    if (CanSpawnCoins) SpawnCoins();
    if (CanSpawnXP) SpawnXp();
    if (CanSpawnGems) SpawnGems();
}

static bool HasWon() {
    return GameSettings::SegmentInformation == SegmentInformation::Won;
}

void MenuSceneTopBarRewardManager::SpawnCoins() {
    CanSpawnCoins =
        Spawn(coins, {CoinPrefab, *FinalCoinPosOnCanvas, RewardEnum::Coin,
                      HasWon() ? WinCoinsNumber : LoseCoinsNumber, TimeToSpawnNextCoin});
}
void MenuSceneTopBarRewardManager::SpawnXp() {
    CanSpawnXP = Spawn(xp, {XPPrefab, *FinalXpPosOnCanvas, RewardEnum::XP,
                            HasWon() ? WinXpNumber : LoseXpNumber, TimeToSpawnNextXp});
}
void MenuSceneTopBarRewardManager::SpawnGems() {
    CanSpawnGems = Spawn(gems, {GemsPrefab, *_finalGemPosOnCanvas, RewardEnum::Gem,
                                Won ? WinGemNumber : LoseGemNumber, TimeToSpawnNextGem});
}

bool MenuSceneTopBarRewardManager::Spawn(Flight& flight, const Kind& kind) {
    if (flight.pieces >= kind.pieces) {
        flight = {};
        return false;
    }
    flight.untilNext -= FrameTime();
    if (flight.untilNext > 0) return true;
    flight.untilNext = kind.interval;
    ++flight.pieces;

    Vector3 burst = Chance().OnUnitSphere() * RandomAround;
    Vector3 end = object->ToLocal(kind.display.Position());
    burst.z = end.z = PosZOnScene;
    Create(kind.piece, object)->SetParameters(burst, end, kind.reward);
    if (kind.reward != RewardEnum::Coin) Sound::Play("CollectReward");
    return true;
}
