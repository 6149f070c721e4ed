// The menu's home page: its features open with the player's level, and not before their popup
// exists. Each has a button and a placeholder, of which one is shown.
#pragma once

#include <vector>

#include "engine/Component.h"

class Animator;
class Label;

class WorldScreenController : public Component {
public:
    static inline Ref<WorldScreenController> Instance;

    Ref<SceneObject> DailyQuestButton, DailyQuestDesableButton;
    Ref<SceneObject> PlayButton, PlayButtonWithoutPrepareForBattle;  // with power-ups, and without
    Ref<SceneObject> AdSpinnerWheelButton, AdSpinnerWheelDesableButton;
    Ref<SceneObject> ChallengeButton, ChallengeDesableButton;
    Ref<SceneObject> DailyGiftButton, DailyGiftDesableButton;
    Ref<SceneObject> DailyShopButton, DailyShopDesableButton;
    Ref<SceneObject> AdGemsButton, AdGemsDesableButton;
    // The player levels from which on they are shown.
    int DailyQuestPlaytrought = 6, PrepareForBattlePlaytrought = 3, AdSpinnerWheelPlaytrought = 7,
        ChalengesPlaytrought = 5;
    // Shown when a feature opens for the first time.
    Ref<SceneObject> EffectGoForDailyQuest, EffectGoForAdSpinner, EffectGoForChallengeButton;

    // These glow as long as a video may be watched today.
    Ref<Animator> AdGemsButtonAnimator;
    Ref<SceneObject> AdGemRayImage, AdGemGlimmerEffect, AdWheelRayImage, AdWheelGlimmerEffect;
    Ref<Label> gemVideosLeft;

    void UnlockAll();
    void SetUpTutNotificationForDailyGift();
    void PlaySound();

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    struct Feature {
        const char* popup;
        int level;
        Ref<SceneObject> button, placeholder;
        const char* revealed = nullptr;  // the setting that remembers it; none: it just opens
        Ref<SceneObject> effect = {};
    };
    std::vector<Feature> Features() const;  // without those that are still to come
    static void Open(const Feature& feature);
    Routine Reveal(Feature feature);
    void ShowVideosLeft();
    Routine PlayOpening();

    Ref<Animator> _anim;
    bool _animPlayed = false;
};

// For the game's makers: opens everything on the home page, whatever the player's level.
class WorldScreenTestButton : public Component {
public:
    void UnlockButtons();
};
