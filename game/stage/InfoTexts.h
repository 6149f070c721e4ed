// The top of the stage's HUD: the room number, the progress of the waves and the beaten bosses.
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

    void SetWavePanel(const SceneObject& panel);  // a mode may have its own panel
    void SetWaveIndexText(int index, int totalWaves);
    void HideWaveInfo();
    void SetTimerText(int timer, float wholeTime, bool disableText);  // seconds until the next wave
    void UpdateWaveTimer();                                           // called once per second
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

// The countdown to the next wave, driven by its animation.
class WaveTimerText : public Component {
public:
    void TickSound();  // called by an animation event

protected:
    void OnFirstFrame() override;

private:
    Ref<InfoTexts> _infoTexts;
};

// Hides the HUD while the stage is paused, and for good once the run's result is shown.
class GameHUDFade : public Component {
protected:
    void OnFrame() override;

private:
    bool _isPaused = false;
};
