// Players by the views that are equal on all clients, for calls that name one.
#pragma once

#include <string>

class SceneObject;

int ViewOf(const SceneObject* player);  // 0 for none
SceneObject* PlayerWithView(int view);  // or null
// By the tag on the other client: its "Player" is the "FakePlayer" here, and the other way round.
SceneObject* PlayerTaggedThere(const std::string& tag);  // or null
