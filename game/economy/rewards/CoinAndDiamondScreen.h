// Shows rewards on top of the whole menu: one card, or several that flip from one to the next. The
// caller grants the reward; once the last card is gone, the top bar counts up.
#pragma once

#include "engine/Template.h"
#include "engine/canvas/Sprites.h"
#include "game/services/MonoAwakeSingleton.h"

class Animator;
class CanvasGroup;
class Image;
class Label;
class ParticleEffect;

struct FlipRewards {  // one card
    SpriteName Sprite, BackgroundSprite;
    std::string Name, Description;
    bool ToUpper = false;  // applies to the description
};

class CoinAndDiamondScreen : public MonoAwakeSingleton<CoinAndDiamondScreen> {
public:
    using FlipRewards = ::FlipRewards;

    // Shows one card if the menu is open. Only items have a background.
    static void ShowReward(const SpriteName& icon, const std::string& name, int count,
                           const SpriteName& backgroundSprite = {});

    // Also plays the reward sound. If a card is still showing, the new ones are queued after it.
    void Open(const SpriteName& iconSprite, const std::string& name, const std::string& count,
              const SpriteName& background, bool descriptionUpperCase);
    void Open(const std::vector<FlipRewards>& flipRewards);  // at least one
    void CloseScreen();  // on tap: skips the running animation, flips to the next card, or closes

private:
    void SkipAnim();
    void SendItemsAway();
    void ResetScreen();
    void AnimationCall_Flip();
    void UpdateCardCounter();
    void AnimationCall_OnCloseScreen();
    Routine Flip();
    void Turn(float progress);  // from one card (0) past its edge to the next one (1)
    void EndFlip();

    Ref<Animator> _anim;
    Ref<SceneObject> _screenObject;
    Ref<Image> _iconImage, _iconBackgroundImage;
    Ref<Label> _nameText, _countText, cardNumber;
    Ref<CanvasGroup> _screenUI;  // fades in last; until then, a tap only speeds up the opening
    Template<ParticleEffect> fireworks;
    Ref<SceneObject> _closeTrigger;
    std::vector<Ref<SceneObject>> _flipAnimationObjects;
    float _flipAnimationSpeed = 5;  // half flips per second
    Ref<Image> _flashMat;

    std::vector<FlipRewards> _flipRewards;
    size_t flipCount = 0;  // cards shown so far
    Ref<ParticleEffect> _flipFireworks;
    RoutineHandle _flipAnimationCoroutine;
    bool _flipAnimationCoroutineSkip = false;  // ends the flip at once
    bool blockImmediateSkipClick = false;
};

// Fades in the light behind a reward when an animation event asks for it.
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
