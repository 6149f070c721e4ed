// Parsed once for every source file: the standard headers and the engine's own small core.
#pragma once

#include <algorithm>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/Event.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/Scenes.h"
