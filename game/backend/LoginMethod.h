// How the player signs in, as stored in the preference "LastLoginMethod".
#pragma once

enum class LoginMethod { DeviceAuthenticationRequest, Facebook, Gamecenter, GooglePlay };
