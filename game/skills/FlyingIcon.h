// The icon of a card that flies to another place of the page when the card is taken.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Object.h"

class FlyingIcon : public Component {
public:
    void FlyTo(const SceneObject& target);
    void GoHome();  // back onto its card, at once

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    float _moveSpeed = 3000;  // points a second

    Ref<SceneObject> _home;
    Vector3 _placeAtHome;
    Vector3 _targetPosition;
    bool _moveStarted = false;
};
