// The enemies of a level come in waves, each with markers where they will stand. The first one
// waits for the hero's first steps; the next ones come when time is up or nobody is left. Exists
// only in levels with waves.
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

    int CurrentWaveIndex = 0;      // the next one to come
    bool NextWaveSpawned = false;  // one is being announced
    bool FirstWaveSpawned = false;
    bool LevelFinished = false;
    float RemainingWaveTimer = 0;  // seconds until the next one

    int NumberOfWaves() const { return int(_waves.size()); }
    // Before its first frame: these in a single wave.
    void ReplaceEnemies(const std::vector<Template<>>& enemies);
    Routine SpawnNextWave(int initialWait);
    // The first enemy of a heal wave surely drops a heart.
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
    int _healPerLevel = 1;       // heal waves
    bool _isLooping = false;
    bool _spawnNextWaveIfAllEnemiesAreDead = true;  // else they come four seconds later
    std::vector<int> _healDataList;                 // those that are still to come
    std::vector<Ref<SceneObject>> _currentlyActiveIndicators;
    Ref<InfoTexts> _waveText;
    bool _startTimer = false;
    bool _timerReduced = false;
    bool _allWavesSpawned = false;
};
