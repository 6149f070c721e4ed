#include "game/backend/LoginButtons.h"

#include "engine/Describe.h"
#include "game/backend/GamesparksManager.h"

DESCRIBE_ENUM(LoginMethod, DeviceAuthenticationRequest, Facebook, Gamecenter, GooglePlay)
DESCRIBE(LoginButtons, Component, _loginMethod, OnButtonClick)

void LoginButtons::OnButtonClick() {
    if (_loginMethod == LoginMethod::Facebook)
        GamesparksManager::Instance.FacebookAuthenticationRequest();
}
