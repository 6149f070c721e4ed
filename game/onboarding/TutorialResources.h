// The parts of the stage's screen that the first run shows one by one. They outlive its rooms.
#pragma once

#include "engine/Component.h"

class Animator;
class CanvasGroup;
class Image;
class Label;
class SceneObject;

class TutorialResources : public Component {
public:
    // The speech bubble, and who may speak: the hero himself, or his mentor.
    Ref<CanvasGroup> TutorialDescriptionCanvasGroup, MentorImage, FakeCoopImage;
    Ref<Animator> InfoTextAnim;
    Ref<Label> TextComponent;
    Ref<SceneObject> TapToCloseText;

    // The head of the screen, and the bars that take its place while somebody talks.
    Ref<Animator> GameHUDAnim, BlackPanelAnimator;
    Ref<CanvasGroup> ExpBarCanvasGroup, InfoStageTextCanvasGroup, CoinCanvasGroup;
    Ref<SceneObject> GlowExpBar, GlowCoin, ExpBarArrow;

    // How to walk.
    Ref<CanvasGroup> JoystickInfoDescription;
    Ref<Animator> HolderAnimator;
    Ref<Image> GlowFingerDescription;

    // Whoever left a room while somebody spoke has left everything as it was.
    void BeginRoom();
};

void ShowStick(bool isShown);  // the joystick; hiding it lets go of the finger

// At the end of the bubble's clip: it has shrunk, and its step may end.
class InfoTextHide : public Component {
public:
    void DisableInfoText();
};
