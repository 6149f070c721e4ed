// The wave spawner of last man standing; exists only in that mode.
#pragma once

#include "engine/Component.h"
#include "engine/Template.h"

struct EnemySpawnPoint {
    Ref<SceneObject> point;
    Template<> prefab;
};

struct WaveData {
    std::string LevelName;
    std::vector<EnemySpawnPoint> enemySpawnPoints;
    float TimerForWave = 0;  // seconds until the next one
};

class EnemyInstantiationContoller : public Component {
public:
    static inline Ref<EnemyInstantiationContoller> Instance;
    int waveIndex = 0;
    std::vector<WaveData> WaveDatas;  // again and again
    float _timer = 0;
    int WaveCount() const { return int(WaveDatas.size()); }
};

// Its waves and countdown, as a plain text.
class WavesText : public Component {
protected:
    void OnFrame() override;
};
