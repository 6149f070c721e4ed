// No scene of the game uses this: the settings' buttons call the menu's own commands.
#pragma once

#include "engine/Component.h"
#include "game/backend/LoginMethod.h"

class LoginButtons : public Component {  // links the player's account on another service
public:
    void OnButtonClick();

private:
    LoginMethod _loginMethod = LoginMethod::Facebook;
};
