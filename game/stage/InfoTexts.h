// The head of the stage's screen: which room it is, how the waves go, which bosses are beaten.
#pragma once

#include "engine/Component.h"
#include "engine/Object.h"

class Animator;
class CanvasGroup;
class Image;
class Label;

class InfoTexts : public Component {
public:
    static inline int BeatenBosses = 0;  // in this run

    void ShowWavesOn(const SceneObject& panel);  // a mode may bring its own
    void SetWaveIndexText(int index, int totalWaves);
    void HideWaveInfo();
    void SetTimerText(int timer, float wholeTime, bool disableText);  // until the next wave
    void UpdateWaveTimer();                                           // one more second is over
    void TurnOnBossIndicators();
    void BossIsKilled();

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnLateFrame() override;

private:
    void ShowRoom(int room, int rooms);
    void ShowBeaten(size_t boss);
    Routine GrowIndicator(Ref<SceneObject> indicator);

    Ref<CanvasGroup> _waveIndexCanvasGroup, _bossSkullCanvasGroup;
    Ref<Label> _waveTimer, _waveIndex, _roomText;
    std::vector<Ref<SceneObject>> _bossIndicators, _killedBossesIndicators;
    Ref<Animator> _waveTimerAnimator;
    Ref<Image> _waveTimerFill;
    int secondsLeft = 0;  // until the next wave
    int _previousSceneIndex = -1;
};

// The seconds before the next wave, as their clip counts them.
class WaveTimerText : public Component {
public:
    void TickSound();  // told by the clip

protected:
    void OnFirstFrame() override;

private:
    Ref<InfoTexts> _infoTexts;
};

// Out of sight while the stage is paused, and for good once the victory is shown.
class GameHUDFade : public Component {
protected:
    void OnFrame() override;

private:
    bool _isPaused = false;
};
