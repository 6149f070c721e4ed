// The parts of the stage's screen that the tutorial reveals one by one. They persist across rooms.
#pragma once

#include "engine/Component.h"

class Animator;
class CanvasGroup;
class Image;
class Label;
class SceneObject;

class TutorialResources : public Component {
public:
    // The speech bubble, and its possible speakers: the hero and his mentor.
    Ref<CanvasGroup> TutorialDescriptionCanvasGroup, MentorImage, FakeCoopImage;
    Ref<Animator> InfoTextAnim;
    Ref<Label> TextComponent;
    Ref<SceneObject> TapToCloseText;

    // The top of the screen, and the black bars that replace it during a dialogue.
    Ref<Animator> GameHUDAnim, BlackPanelAnimator;
    Ref<CanvasGroup> ExpBarCanvasGroup, InfoStageTextCanvasGroup, CoinCanvasGroup;
    Ref<SceneObject> GlowExpBar, GlowCoin, ExpBarArrow;

    // The movement hint.
    Ref<CanvasGroup> JoystickInfoDescription;
    Ref<Animator> HolderAnimator;
    Ref<Image> GlowFingerDescription;

    // Resets everything, in case the player left the last room in the middle of a dialogue.
    void ResetForRoom();
};

void ShowJoystick(bool isShown);  // hiding it also releases the finger

// Called by the bubble's animation once the bubble has shrunk, so that its step can end.
class InfoTextHide : public Component {
public:
    void DisableInfoText();
};
