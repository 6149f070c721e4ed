// The waves of the plane mode: flyers, each time when its stage controller asks for them.
#pragma once

#include "engine/Component.h"
#include "engine/Template.h"
#include "game/stage/waves/Wave.h"

class InfoTexts;

class WaveControlQuarnWing : public Component {
public:
    int CurrentWaveIndex = 0;   // the next one to come
    bool IsWaveComing = false;  // it is being announced

    int NumberOfWaves() const { return int(_waves.size()); }
    Routine SpawnNextWave(float initialWait);
    void ShowTimeLeft(float seconds, float wholeTime);  // until the next one

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void ShowIndex() const;
    void Spawn(const Wave& wave);

    std::vector<WaveConfiguration> _waveConfigurations;  // the backend's level record chooses one
    std::vector<Wave> _waves;
    Template<> _spawnPositionIndicator;
    Ref<InfoTexts> _waveText;
    bool _startWaveInstantiate = false;  // the first one has been seen to
};
