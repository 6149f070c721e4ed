#include "game/multiplayer/Screens.h"

#include "engine/Describe.h"

DESCRIBE(Screens, Component, MainMenu, WaitingScreen)

void Screens::OnCreate() {
    Instance = this;
}
