// Installs the game's own stand-ins for the services of the network and the device.
#pragma once

#include <cstdint>
#include <optional>

#include "standins/device/LocalDevice.h"

struct RelayAddress;

// The seed decides what the backend draws, such as daily quests and loot; random if not set.
void StartStandins(const RelayAddress& relay, LocalDevice::Options device,
                   std::optional<uint64_t> seed = {});
