#include "game/multiplayer/NetworkView.h"

DESCRIBE(NetworkView, Component, ViewID)
