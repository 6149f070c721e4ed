// The precompiled header for all source files: standard headers and the small core of the engine.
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
