// The enemies of the cart escort. The way has stretches; whoever of the escort gets to the next one
// first calls its waves, and these follow each other by the clock. Once the barricade of a stretch
// is broken, the rest of them stays at home.
#pragma once

#include "engine/Component.h"
#include "engine/Template.h"
#include "game/stage/waves/Wave.h"

class Collider;

struct WaveCartDefence {
    int SegmentID = 0;  // from 1
    std::vector<Wave> Waves;
};
struct WaveConfigurationCartDefence {
    std::vector<WaveCartDefence> WaveSettings;
};

class WaveControlCartDefence : public Component {
public:
    static inline Ref<WaveControlCartDefence> Instance;

    int CurrentWaveIndex = 0;  // the next one
    bool WaveSpawnEnabled = false;

    int NumberOfWaves() const { return _segment ? int(_segment->Waves.size()) : 0; }
    int NumberOfEnemiesInWave(int index) const;
    bool IsNext(int segment) const;  // and nothing holds it up
    void SetNextSegmentWaves();
    Routine SpawnNextWave(int initialWait);  // after so many seconds

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void SetActiveConfiguration();
    void WaveSpawned() { _startCountdown = true; }
    void Countdown();

    std::vector<WaveConfigurationCartDefence> _waveConfigurations;  // the level's record chooses
    WaveConfigurationCartDefence* _activeWaveConfiguration = nullptr;
    WaveCartDefence* _segment = nullptr;  // the present one
    int _currentSegment = 0;
    float _waveTimer = 9;  // seconds until the next wave
    float _waveTimerReset = 0;
    float _remainingWaveTimerAfterKillingEnemies = 3;
    bool _isLooping = false;
    Template<> _spawnPositionIndicator;
    bool _waveStartedSpawning = false;
    bool _startCountdown = false;
    bool _isTimerReduced = false;  // once for each wave
};

// A stretch of the way, from its beginning to the far end of the room.
class WaveTriggerCartDefence : public Component {
public:
    int OrderNumber() const { return _orderNumber; }
    void DoOnTrigger();  // once

protected:
    void OnFirstFrame() override;
    void OnTriggerEnter(Collider* other) override { Feel(*other); }
    void OnTriggerStay(Collider* other) override { Feel(*other); }

private:
    void Feel(const Collider& other);
    static Routine GatherCoins();

    int _orderNumber = 1;  // the same on both clients
    Ref<Collider> ThisCollider;
};
