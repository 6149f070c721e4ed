// A tab of the menu's bar. Its icon jumps up while its page is open.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/canvas/Sprites.h"

class Image;
class Label;
class Rect;

class NavigationButton : public Component {
public:
    Ref<Rect> ButtonRectTransform;

    void ActivateButton();
    void DeactivateButton();
    void ActivatePlayButton();  // these two leave the icon's picture
    void DeactivatePlayButton();
    void SetLocked(bool isLocked);  // its page is closed

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void ShowNews();

    Ref<Label> ButtonText;
    Ref<Rect> ButtonImageRectTransform;
    Ref<Image> ButtonImage;
    SpriteName ActiveSprite, InactiveSprite;  // none: the icon keeps its own
    Ref<SceneObject> Ground;                  // behind the icon of the open page
    Ref<SceneObject> Lock;
    Ref<SceneObject> News;  // that something waits on its page
    // The icon's place and size while its page is open, and else.
    Vector2 _targetPosition, _targetScale{1, 1};
    Vector2 _rootPosition, _iconStartScale{1, 1};
    bool _buttonClicked = false;  // its page is open
};
