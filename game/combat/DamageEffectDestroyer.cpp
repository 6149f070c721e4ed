// On the hero's lasting damage effects: removes them once the hero has entered the exit.
#include "engine/SceneObject.h"
#include "game/combat/Player.h"

class DamageEffectDestroyer : public Component {
protected:
    void OnFrame() override {
        if (Player::Instance && Player::Instance->TriggerAutoMoveCollider) object->Destroy();
    }
};

DESCRIBE(DamageEffectDestroyer, Component)
