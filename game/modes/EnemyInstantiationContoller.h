// The waves of last man standing, one after the other and then from the first one again. The room's
// master brings the enemies; all clients count alike.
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
    int waveIndex = 0;             // in that list
    int waveCounter = 1;           // the present wave
    float waveTimer = 0;           // seconds until the next one; below 0 it waits for a level-up
    float GameStartTimestamp = 0;  // seconds since both were ready
    float _timer = 0;

    int WaveCount() const { return int(WaveDatas.size()); }
    void StartGame();
    void InitializaEnemyParameters();  // a wave is there; told by the room's master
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
    bool IsAtEndOf(int waves) const;

    static LastManStandingController& Stage();

    Template<> IndicatorPrefab;  // where an enemy will stand
    int levelUpAfterWaves = 0;   // each time after so many; 0: never
    int scaleAfter = 0;          // then the enemies grow, and the waves come sooner
    Ref<Label> _waveIndexText;   // on the ground
    Ref<InfoTexts> head;         // of the screen
    bool isWaveThere = false;
};
