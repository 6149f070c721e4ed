#include "game/modes/EnemyInstantiationContoller.h"

#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Label.h"

DESCRIBE(EnemySpawnPoint, void, point, prefab)
DESCRIBE(WaveData, void, LevelName, enemySpawnPoints, TimerForWave)
DESCRIBE(EnemyInstantiationContoller, Component, WaveDatas, _timer)
DESCRIBE(WavesText, Component)

void WavesText::OnFrame() {
    EnemyInstantiationContoller* waves = EnemyInstantiationContoller::Instance.Get();
    if (!waves) return;
    std::string text = Text("Wave: ", waves->WaveCount(), "\nCountdown: ", waves->_timer);
    Label& label = *object->Get<Label>();
    if (label.GetText() == text) return;
    label.SetText(text);
    LogInfo(text);
}
