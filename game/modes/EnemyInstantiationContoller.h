// The waves of last man standing, one after another, then from the first one again. The master
// client spawns the enemies; all clients keep count.
#pragma once

#include "engine/Component.h"
#include "game/stage/waves/Wave.h"

class InfoTexts;
class Label;
class LastManStandingController;

struct WaveData : Wave {
    float TimerForWave = 12;  // seconds until the next one
};

class EnemyInstantiationContoller : public Component {
public:
    static inline Ref<EnemyInstantiationContoller> Instance;

    std::vector<WaveData> WaveDatas;
    int waveIndex = 0;             // index in WaveDatas
    int waveCounter = 1;           // number of the current wave
    float waveTimer = 0;           // seconds to the next wave; below 0: once all are dead
    float GameStartTimestamp = 0;  // seconds since all players were ready
    float _timer = 0;

    int WaveCount() const { return int(WaveDatas.size()); }
    void StartGame();
    void InitializaEnemyParameters();  // called by the master client when a wave has spawned
    float CalculateXpToGive() const;   // for all waves since the last level-up

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    Routine RunWaves();
    Routine WaitForInstantiation();
    Routine Coroutine_NextWaveCountdown();
    Routine LevelUpAfterWaves();
    void InstantiateWave();
    void ScaleWaves();
    void SetWaveText();
    bool IsEndOfCycle(int waves) const;

    static LastManStandingController& Stage();

    Template<> IndicatorPrefab;  // marks where an enemy will appear
    int levelUpAfterWaves = 0;   // waves from one level-up to the next; 0: no level-ups
    int scaleAfter = 0;          // waves until enemies get stronger and come sooner
    Ref<Label> _waveIndexText;   // on the ground
    Ref<InfoTexts> infoTexts;    // at the top of the screen
    int wavesAhead = 0;          // spawned, but not counted yet: several after a bad connection
};
