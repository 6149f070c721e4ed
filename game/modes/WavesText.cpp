// No scene of the game uses this: in the mode "last man standing", ModeHud shows the waves.
#include "engine/Log.h"
#include "engine/canvas/Label.h"
#include "game/modes/EnemyInstantiationContoller.h"

// The current wave and the countdown, as plain text.
class WavesText : public Component {
protected:
    void OnFrame() override;
};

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
