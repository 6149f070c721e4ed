// Spawns the plane mode's waves of flyers whenever the stage controller asks for one.
#pragma once

#include "engine/Component.h"
#include "engine/Template.h"
#include "game/stage/waves/Wave.h"

class InfoTexts;

class WaveControlQuarnWing : public Component {
public:
    int CurrentWaveIndex = 0;   // the next one to spawn
    bool IsWaveComing = false;  // it is being announced

    int NumberOfWaves() const { return int(_waves.size()); }
    Routine SpawnNextWave(float initialWait);
    void ShowTimeLeft(float seconds, float wholeTime);  // until the next wave

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void ShowIndex() const;
    void Spawn(const Wave& wave);

    std::vector<WaveConfiguration> _waveConfigurations;  // the backend's level record picks one
    std::vector<Wave> _waves;
    Template<> _spawnPositionIndicator;
    Ref<InfoTexts> _waveText;
    bool _startWaveInstantiate = false;  // the first wave no longer needs to be started here
};
