// Installs the game's own stand-ins for the services of the network and the device.
#pragma once

#include "standins/device/LocalDevice.h"

struct RelayPlace;

void StartStandins(const RelayPlace& relay, LocalDevice::Options device);
