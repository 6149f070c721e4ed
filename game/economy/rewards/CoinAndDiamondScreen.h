// Shows what the player gets, over the whole menu: one card, or several that turn into each other.
// Whoever opens it grants the reward; once the last card is gone, the top bar counts it in.
#pragma once

#include "engine/Template.h"
#include "engine/canvas/Sprites.h"
#include "game/services/MonoAwakeSingleton.h"

class Animator;
class CanvasGroup;
class Image;
class Label;
class ParticleEffect;

struct FlipRewards {  // a card
    SpriteName Sprite, BackgroundSprite;
    std::string Name, Description;
    bool ToUpper = false;  // the description
};

class CoinAndDiamondScreen : public MonoAwakeSingleton<CoinAndDiamondScreen> {
public:
    using FlipRewards = ::FlipRewards;

    // One card, if the menu is there. Only items have a ground.
    static void ShowReward(const SpriteName& icon, const std::string& name, int count,
                           const SpriteName& ground = {});

    // With its sound. While a card is still there, the new ones come after it.
    void Open(const SpriteName& iconSprite, const std::string& name, const std::string& count,
              const SpriteName& background, bool descriptionUpperCase);
    void Open(const std::vector<FlipRewards>& flipRewards);  // at least one
    void CloseScreen();  // a tap: to the end of what moves, to the next card, or away

private:
    void SkipAnim();
    void SendItemsAway();
    void ResetScreen();
    void AnimationCall_Flip();
    void CountCards();
    void AnimationCall_OnCloseScreen();
    Routine Flip();
    void Turn(float part);  // from one card (0) over its edge to the next one (1)
    void EndFlip();

    Ref<Animator> _anim;
    Ref<SceneObject> _screenObject;
    Ref<Image> _iconImage, _iconBackgroundImage;
    Ref<Label> _nameText, _countText, cardNumber;
    Ref<CanvasGroup> _screenUI;  // comes last: until it is there, a tap only hurries the rest
    Template<ParticleEffect> fireworks;
    Ref<SceneObject> _closeTrigger;
    std::vector<Ref<SceneObject>> _flipAnimationObjects;
    float _flipAnimationSpeed = 5;  // halves of a turn a second
    Ref<Image> _flashMat;

    std::vector<FlipRewards> _flipRewards;
    size_t flipCount = 0;  // cards that have been shown
    Ref<ParticleEffect> _flipFireworks;
    RoutineHandle _flipAnimationCoroutine;
    bool _flipAnimationCoroutineSkip = false;  // it shall end at once
    bool blockImmediateSkipClick = false;
};

// Lets the light behind a reward fade in when its clip says so.
class RewardFlashFlareAnimExtention : public Component {
public:
    void AnimationEvent_FadeInBackgroundHighligh();

protected:
    void OnEnable() override;

private:
    Routine FadeIn();

    Ref<CanvasGroup> _BackgroundHighlight;
    float _Duration = 0.3f;  // seconds
};
