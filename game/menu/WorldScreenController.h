// The menu's home page. Its features unlock with the player's level, but not before their popup
// exists. Each has a button and a placeholder, one of which is shown.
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
    // The player levels that unlock them.
    int DailyQuestPlaytrought = 6, PrepareForBattlePlaytrought = 3, AdSpinnerWheelPlaytrought = 7,
        ChalengesPlaytrought = 5;
    // Shown when a feature opens for the first time.
    Ref<SceneObject> EffectGoForDailyQuest, EffectGoForAdSpinner, EffectGoForChallengeButton;

    // These glow while there are videos left to watch today.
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
        const char* revealed = nullptr;  // preference that records its reveal; null: no reveal
        Ref<SceneObject> effect = {};
    };
    std::vector<Feature> Features() const;  // only those whose popup exists
    static void Open(const Feature& feature);
    Routine Reveal(Feature feature);
    void ShowVideosLeft();
    Routine PlayOpening();

    Ref<Animator> _anim;
    bool _animPlayed = false;
};

// Developer button: opens everything on the home page, whatever the player's level.
class WorldScreenTestButton : public Component {
public:
    void UnlockButtons();
};
