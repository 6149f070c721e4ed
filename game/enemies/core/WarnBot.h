// Tells the bot partner, when there is one, of something dangerous. The key chooses how it dodges.
#pragma once

#include <string>

#include "engine/Math.h"

class SceneObject;

void WarnBot(SceneObject& danger, const std::string& key, SceneObject* target = nullptr,
             Vector3 impact = {});

// Some spikes have begun to rise or to sink: it walks round them, or across.
void WarnBotOfSpikes(bool areRising);
