// Installs the game's own stand-ins for the services of the network and the device.
#pragma once

#include "standins/device/LocalDevice.h"

struct RelayAddress;

void StartStandins(const RelayAddress& relay, LocalDevice::Options device);
