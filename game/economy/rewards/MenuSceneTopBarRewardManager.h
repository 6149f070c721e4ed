// Lets what a run has brought fly to the menu's top bar: some pieces burst out around it and go
// there one after another. Whatever arrives starts the counting.
#pragma once

#include "engine/Component.h"
#include "engine/Template.h"
#include "game/Enumerations.h"

class RewardsParticleMenuScene;

class MenuSceneTopBarRewardManager : public Component {
public:
    static inline Ref<MenuSceneTopBarRewardManager> Instance;

    // As long as pieces of that kind set out.
    bool CanSpawnCoins = false, CanSpawnXP = false, CanSpawnGems = false;
    // One has arrived: the top bar counts up while it is set, and clears it at the end.
    bool StartCoinTopBarAnim = false, StartXPTopBarAnim = false, StartGemTopBarAnim = false;

    void SpawnCoins();
    void SpawnXp();
    void SpawnGems();

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    struct Flight {
        int pieces = 0;       // that have set out
        float untilNext = 0;  // seconds
    };
    struct Kind {
        const Template<RewardsParticleMenuScene>& piece;
        SceneObject& display;
        RewardEnum reward;
        int pieces;
        float interval;
    };
    bool Spawn(Flight& flight, const Kind& kind);  // false when all are on their way

    Template<RewardsParticleMenuScene> CoinPrefab, XPPrefab, GemsPrefab;
    Ref<SceneObject> FinalCoinPosOnCanvas, FinalXpPosOnCanvas, _finalGemPosOnCanvas;
    // How many pieces there are after a run that was won, and after one that was lost.
    int WinCoinsNumber = 10, WinXpNumber = 6, WinGemNumber = 6;
    int LoseCoinsNumber = 5, LoseXpNumber = 3, LoseGemNumber = 3;
    bool Won = true;  // for gems, which need no run
    float RandomAround = 170;
    float TimeToSpawnNextCoin = 0.05f, TimeToSpawnNextXp = 0.09f, TimeToSpawnNextGem = 0.07f;
    float PosZOnScene = 0;

    Flight coins, xp, gems;
};
