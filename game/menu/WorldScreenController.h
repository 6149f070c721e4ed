// The menu's home page: its features open with the player's level. Each has a button and a
// placeholder, of which one is shown; a feature without a button is still to come.
#pragma once

#include <vector>

#include "engine/Component.h"

class Animator;

class WorldScreenController : public Component {
public:
    static inline Ref<WorldScreenController> Instance;

    Ref<SceneObject> DailyQuestButton, DailyQuestDesableButton;
    Ref<SceneObject> PlayButton, PlayButtonWithoutPrepareForBattle;  // with power-ups, and without
    Ref<SceneObject> AdSpinnerWheelButton, AdSpinnerWheelDesableButton;
    Ref<SceneObject> ChallengeButton, ChallengeDesableButton;
    // The player levels from which on they are shown.
    int DailyQuestPlaytrought = 6, PrepareForBattlePlaytrought = 3, AdSpinnerWheelPlaytrought = 7,
        ChalengesPlaytrought = 5;
    // Shown when a feature opens for the first time.
    Ref<SceneObject> EffectGoForDailyQuest, EffectGoForAdSpinner, EffectGoForChallengeButton;

    // These glow as long as a video may be watched today.
    Ref<Animator> AdGemsButtonAnimator;
    Ref<SceneObject> AdGemRayImage, AdGemGlimmerEffect, AdWheelRayImage, AdWheelGlimmerEffect;

    void UnlockAll();
    void SetUpTutNotificationForDailyGift();
    void PlaySound();

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    struct Feature {
        int level;
        Ref<SceneObject> button, placeholder, effect;
        const char* revealed;  // the setting that remembers it; none: it just opens
    };
    std::vector<Feature> Features() const;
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

private:
    Ref<SceneObject> DailyShopButton, DailyGiftButton, AdGemsButton;
};
