// Whom the players lead through a room, like the cart: enemies fight him as well, and the bot
// partner looks after him.
#pragma once

#include "game/combat/PlayerBehavior.h"

class Escorted : public PlayerBehavior {
public:
    static inline Ref<Escorted> Present;

    virtual bool IsWaiting() const = 0;  // for somebody to come near

protected:
    void OnCreate() override {
        PlayerBehavior::OnCreate();
        if (!Present) Present = this;
    }
};
