// For a button that waits for the backend's answer: after half a second, a spinner replaces its
// text.
#pragma once

#include "engine/Component.h"

class WaitingSign : public Component {
public:
    static void Show(SceneObject& button, bool isWaiting);

private:
    Routine Appear();
    void ShowSpinner(bool isShown);

    Ref<SceneObject> spinner;
};

// Disables a purchase button until the backend has answered.
class PurchaseButton : public Component {
protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void OnClick();
    void Wait(bool isWaitingNow);

    std::string kind;  // the kind passed to BeginPurchase
    bool isWaiting = false;
};
