// How the player signs in, as the preference "LastLoginMethod" keeps it.
#pragma once

enum class LoginMethod { DeviceAuthenticationRequest, Facebook, Gamecenter, GooglePlay };
