// A button of the menu that connects the player's account elsewhere.
#pragma once

#include "engine/Component.h"

enum class LoginMethod { DeviceAuthenticationRequest, Facebook, Gamecenter, GooglePlay };

class LoginButtons : public Component {
public:
    void OnButtonClick();

private:
    LoginMethod _loginMethod = LoginMethod::Facebook;
};
