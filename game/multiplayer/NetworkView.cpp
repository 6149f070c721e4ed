#include "game/multiplayer/PhotonNetworkExtension.h"

DESCRIBE(NetworkView, Component, ViewID)
