// A card's icon, which flies to another place on the screen when the card is picked.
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
    float _moveSpeed = 3000;  // points per second

    Ref<SceneObject> _homeParent;
    Vector3 _homePosition;
    Vector3 _targetPosition;
    bool _moveStarted = false;
};
