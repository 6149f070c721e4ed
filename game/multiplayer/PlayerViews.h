// Players by the views that are equal on all clients, for calls that name one.
#pragma once

#include <string>

class FakePlayer;
class SceneObject;

int ViewOf(const SceneObject* player);  // 0 for none
SceneObject* PlayerWithView(int view);  // or null
FakePlayer* PuppetWithView(int view);   // the same among the puppets, also when its player is down
// By the tag on the other client: its "Player" is the "FakePlayer" here, and the other way round.
SceneObject* PlayerTaggedThere(const std::string& tag);  // or null
