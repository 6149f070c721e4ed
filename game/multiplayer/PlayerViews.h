// Finds players by view id, which is the same on all clients, for remote calls that refer to one.
#pragma once

#include <string>

class FakePlayer;
class SceneObject;

int GetViewId(const SceneObject* player);   // 0 for none
SceneObject* FindPlayerByViewId(int view);  // may be null
FakePlayer* FindPuppetByViewId(int view);   // puppets only, downed ones included; may be null
// Finds a player by its tag on the other client, whose "Player" is the "FakePlayer" here and vice
// versa.
SceneObject* FindPlayerByRemoteTag(const std::string& tag);  // may be null
