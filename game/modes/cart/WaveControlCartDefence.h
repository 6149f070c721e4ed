// The enemies of the cart escort. The route is divided into segments. The first player (or the
// cart) to reach the next one triggers its waves, which then follow each other on a timer. Once a
// segment's barricade is broken, its remaining waves are cancelled.
#pragma once

#include "engine/Component.h"
#include "engine/Template.h"
#include "game/stage/waves/Wave.h"

class Collider;

struct WaveCartDefence {
    int SegmentID = 0;  // starting at 1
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
    bool IsNext(int segment) const;  // whether it comes next, and can start now
    void SetNextSegmentWaves();
    Routine SpawnNextWave(int initialWait);  // waits that many seconds first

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

    std::vector<WaveConfigurationCartDefence> _waveConfigurations;  // the level's record picks one
    WaveConfigurationCartDefence* _activeWaveConfiguration = nullptr;
    WaveCartDefence* _segment = nullptr;  // the current one
    int _currentSegment = 0;
    float _waveTimer = 9;  // seconds until the next wave
    float _waveTimerReset = 0;
    float _remainingWaveTimerAfterKillingEnemies = 3;
    bool _isLooping = false;
    Template<> _spawnPositionIndicator;
    bool _waveStartedSpawning = false;
    bool _startCountdown = false;
    bool _isTimerReduced = false;  // once per wave
};

// The trigger of a segment's waves. Its area reaches from the start of the segment to the far end
// of the room.
class WaveTriggerCartDefence : public Component {
public:
    int OrderNumber() const { return _orderNumber; }
    void DoOnTrigger();  // works only once

protected:
    void OnFirstFrame() override;
    void OnTriggerEnter(Collider* other) override { OnTouch(*other); }
    void OnTriggerStay(Collider* other) override { OnTouch(*other); }

private:
    void OnTouch(const Collider& other);
    static Routine GatherCoins();

    int _orderNumber = 1;  // the same on both clients
    Ref<Collider> ThisCollider;
};
