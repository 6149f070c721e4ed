// Spawns the enemies of a level in waves, each announced by markers at its positions. The first one
// waits for the hero's first steps; the next ones come when time is up or no enemies are left.
// Exists only in levels with waves.
#pragma once

#include <vector>

#include "engine/Component.h"
#include "engine/Event.h"
#include "engine/Template.h"
#include "game/stage/waves/Wave.h"

class EnemyParameters;
class InfoTexts;

class WaveControl : public Component {
public:
    static inline Event<> OnWaveSpawned;
    static inline Ref<WaveControl> Instance;

    int CurrentWaveIndex = 0;      // the next wave
    bool NextWaveSpawned = false;  // a wave is being announced
    bool FirstWaveSpawned = false;
    bool LevelFinished = false;
    float RemainingWaveTimer = 0;  // seconds until the next wave

    int NumberOfWaves() const { return int(_waves.size()); }
    // Replaces all waves with a single one. Call before its first frame.
    void ReplaceEnemies(const std::vector<Template<>>& enemies);
    Routine SpawnNextWave(int initialWait);
    // The first enemy of a heal wave always drops a heart.
    void AssignHeal(EnemyParameters& stats);

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnTriggerEnter(Collider* other) override;
    void CheckContent(ContentReport& report) const override;

private:
    void ChooseWaves();
    void ChooseHealWaves();
    void StartNextWave();
    void CountDown();
    void Finish();

    std::vector<Wave> _waves;
    std::vector<WaveConfiguration> _waveConfigurations;  // the backend's level record chooses one
    Template<> _spawnPositionIndicator;
    float _waveSpawnTimer = 20;  // seconds between two waves
    int _healPerLevel = 1;       // number of heal waves
    bool _isLooping = false;
    bool _spawnNextWaveIfAllEnemiesAreDead = true;  // if false, it comes within four seconds
    std::vector<int> _healDataList;                 // heal waves still to come
    std::vector<Ref<SceneObject>> _currentlyActiveIndicators;
    Ref<InfoTexts> _waveText;
    bool _startTimer = false;
    bool _timerReduced = false;
    bool _allWavesSpawned = false;
};
