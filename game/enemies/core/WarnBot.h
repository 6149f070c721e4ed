// Warns the bot partner, if there is one, of a danger. The key determines how it dodges.
#pragma once

#include <string>

#include "engine/Math.h"

class SceneObject;

void WarnBot(SceneObject& danger, const std::string& key, SceneObject* target = nullptr,
             Vector3 impact = {});

// Call when spikes begin to rise or sink: the bot then walks around them, or across.
void WarnBotOfSpikes(bool areRising);
