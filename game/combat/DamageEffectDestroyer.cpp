// On what is seen on a hurt hero: it does not come along through the exit.
#include "engine/SceneObject.h"
#include "game/combat/Player.h"

class DamageEffectDestroyer : public Component {
protected:
    void OnFrame() override {
        if (Player::Instance && Player::Instance->TriggerAutoMoveCollider) object->Destroy();
    }
};

DESCRIBE(DamageEffectDestroyer, Component)
