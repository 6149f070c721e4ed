// A message with a button and an optional image.
#pragma once

#include <functional>
#include <string>

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Object.h"
#include "engine/canvas/Sprites.h"

class Button;
class CanvasGroup;
class Image;
class Label;

class GenericPopup : public Component {
public:
    static inline Ref<GenericPopup> Instance;  // the newest one
    using Callback = std::function<void()>;

    // The button runs every callback ever passed in, oldest first.
    void InitializePopup(const std::string& headerText, const std::string& descriptionText,
                         Callback buttonCallback);
    void InitializePopup(const std::string& headerText, const std::string& descriptionText,
                         const std::string& buttonText, Callback buttonCallback);
    void InitializePopup(Callback buttonCallback);
    void ImageInPopup(const SpriteName& sprite);
    void ResetDataButtonActivator(bool activate);
    void Hide();
    void HideGenericPopup();

protected:
    void OnCreate() override { Instance = this; }
    void OnFirstFrame() override;

private:
    void OnOk();

    Ref<Label> _headerText, _descriptionText;
    Ref<Image> _image;
    Ref<Button> _okButton, _cancelButton;
    Ref<CanvasGroup> _thisCanvasGroup, _imageCanvasGroup;
    Ref<SceneObject> _resetDataButton;
    Vector2 _descriptionTextUpPosition,
        _descriptionTextDownPosition;  // with an image, and without
    Vector2 _okButtonDownPosition, _okButtonUpPosition;
    std::vector<Callback> callbacks;
};

// A short message during a stage, where there are no popups.
class InsufficientTextInGame : public Component {
public:
    static inline Ref<InsufficientTextInGame> Instance;
    static void ShowMessage(const std::string& key);  // ignored outside a stage
    void ShowTextNotification(const std::string& text);
    void HidePopupPanel();

protected:
    void OnFirstFrame() override;

private:
    RoutineHandle notificationEnd;
    Ref<class CustomScreen> _insufficientNotification;
    Ref<Label> _insufficientText;
    Ref<class Animator> _animator;
};
