// A tab in the menu bar. Its icon is raised while its page is open.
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
    void ActivatePlayButton();  // these two keep the icon's sprite
    void DeactivatePlayButton();
    void SetLocked(bool isLocked);  // while its page isn't available

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void UpdateBadge();

    Ref<Label> ButtonText;
    Ref<Rect> ButtonImageRectTransform;
    Ref<Image> ButtonImage;
    SpriteName ActiveSprite, InactiveSprite;  // if empty, the icon keeps its sprite
    Ref<SceneObject> Ground;                  // behind the icon of the open page
    Ref<SceneObject> Lock;
    Ref<SceneObject> News;  // marks something new on its page
    // The icon's position and scale while its page is open, and otherwise.
    Vector2 _targetPosition, _targetScale{1, 1};
    Vector2 _rootPosition, _iconStartScale{1, 1};
    bool _buttonClicked = false;  // its page is open
};
