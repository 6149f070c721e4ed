#include "game/multiplayer/PlayerObservable.h"

#include "engine/Describe.h"

DESCRIBE(PlayerObservable, Component)
