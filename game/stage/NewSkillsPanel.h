// Shows on the victory screen which skills the chapter has unlocked for later runs.
#pragma once

#include "engine/Component.h"

class Animator;
class CanvasGroup;
class Image;
class Label;
struct SkillUnlockParameters;

struct NewSkillsInfo {
    Ref<Label> Name;
    Ref<Image> Icon;
};

class NewSkillsPanel : public Component {
public:
    static inline Ref<NewSkillsPanel> Instance;

    static const SkillUnlockParameters* Unlocked();  // by the chapter just beaten; null if none

    void InitializeUnlockedSkills();
    void StartTimerBeforeScreenOpen() { _countdownStarted = true; }
    bool IsCountdownRunning() const { return _countdownStarted; }
    void StopCountdownTimer() { _countdownStarted = false; }
    void HideLootScreen() { _hideLootScreen = true; }
    void OpenScreen();
    void ReturnToLoot();  // shows the loot again after its amount has grown
    void CanClose();      // called when the opening animation ends
    void TapToClose();

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    std::vector<NewSkillsInfo> _newSkills;
    Ref<CanvasGroup> _lootScreen;
    Ref<Animator> _animator;
    bool _countdownStarted = false, _hideLootScreen = false, _canClose = false;
    float _countdownTimer = 2;  // seconds
};
