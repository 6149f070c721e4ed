// On a button whose press the backend has yet to answer: after half a second something turns in the
// place of its text.
#pragma once

#include "engine/Component.h"

class WaitingSign : public Component {
public:
    static void Show(SceneObject& button, bool isWaiting);

private:
    Routine Appear();
    void ShowPicture(bool isShown);

    Ref<SceneObject> picture;
};

// Lets a button that buys something wait for the backend's answer.
class PurchaseButton : public Component {
protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void OnClick();
    void Wait(bool isWaitingNow);

    std::string kind;  // as the purchase was begun with
    bool isWaiting = false;
};
