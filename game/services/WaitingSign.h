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
