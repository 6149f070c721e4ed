// A character that the players escort through a room, like the cart. Enemies attack it too, and the
// bot partner protects it.
#pragma once

#include "game/combat/PlayerBehavior.h"

class EscortTarget : public PlayerBehavior {
public:
    static inline Ref<EscortTarget> Present;

    virtual bool IsWaiting() const = 0;  // for a player to come near

protected:
    void OnCreate() override {
        PlayerBehavior::OnCreate();
        if (!Present) Present = this;
    }
};
