// Makes the rewards of a run fly to the menu's top bar: a few pieces burst out around this object
// and fly there one after another. Their arrival starts the counting.
#pragma once

#include "engine/Component.h"
#include "engine/Template.h"
#include "game/Enumerations.h"

class RewardsParticleMenuScene;

class MenuSceneTopBarRewardManager : public Component {
public:
    static inline Ref<MenuSceneTopBarRewardManager> Instance;

    // Set to send off pieces of that kind; cleared after the last one.
    bool CanSpawnCoins = false, CanSpawnXP = false, CanSpawnGems = false;
    // Set when a piece arrives. The top bar then counts up, and clears it.
    bool StartCoinTopBarAnim = false, StartXPTopBarAnim = false, StartGemTopBarAnim = false;

    void SpawnCoins();
    void SpawnXp();
    void SpawnGems();

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    struct Flight {
        int pieces = 0;       // sent off so far
        float untilNext = 0;  // seconds
    };
    struct Kind {
        const Template<RewardsParticleMenuScene>& piece;
        SceneObject& display;
        RewardEnum reward;
        int pieces;
        float interval;
    };
    bool Spawn(Flight& flight, const Kind& kind);  // false once all have been sent off

    Template<RewardsParticleMenuScene> CoinPrefab, XPPrefab, GemsPrefab;
    Ref<SceneObject> FinalCoinPosOnCanvas, FinalXpPosOnCanvas, _finalGemPosOnCanvas;
    // Number of pieces after a won run, and after a lost one.
    int WinCoinsNumber = 10, WinXpNumber = 6, WinGemNumber = 6;
    int LoseCoinsNumber = 5, LoseXpNumber = 3, LoseGemNumber = 3;
    bool Won = true;  // for gems, which can also arrive without a run
    float RandomAround = 170;
    float TimeToSpawnNextCoin = 0.05f, TimeToSpawnNextXp = 0.09f, TimeToSpawnNextGem = 0.07f;
    float PosZOnScene = 0;

    Flight coins, xp, gems;
};
