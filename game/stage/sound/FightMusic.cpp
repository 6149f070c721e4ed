#include "game/stage/sound/FightMusic.h"

#include "game/stage/BossHealthBar.h"
#include "game/stage/GameControl.h"
#include "game/stage/sound/EliasController.h"
#include "game/stage/waves/WaveControl.h"

DESCRIBE(FightMusic, Component)

static int WaveIntensity(const WaveControl& waves) {
    int wave = waves.CurrentWaveIndex;
    return wave < 2 ? 1 : wave < waves.NumberOfWaves() ? 2 : 3;
}

static int BossIntensity(const BossHealthBar& boss) {
    return boss.HealthLeft() > 0.67f ? 1 : boss.HealthLeft() > 0.33f ? 2 : 3;
}

int FightMusic::ChooseIntensity(const GameControl& stage) {
    int enemies = stage.NumberOfEnemies;
    maxEnemies = enemies > 0 ? std::max(maxEnemies, enemies) : 0;
    if (stage.EndStageFlag) return 1;
    if (WaveControl::Instance) return WaveIntensity(*WaveControl::Instance);
    const BossHealthBar* boss = BossHealthBar::Instance.Get();
    if (boss && boss->BossStage) return BossIntensity(*boss);
    if (maxEnemies == 0) return 1;
    return enemies * 3 > maxEnemies ? 2 : 3;
}

// Runs late, because every level set-up during the frame restarts the theme.
void FightMusic::OnLateFrame() {
    if (GameControl::Instance && EliasController::Instance)
        EliasController::Instance->SetIntensity(ChooseIntensity(*GameControl::Instance));
}
