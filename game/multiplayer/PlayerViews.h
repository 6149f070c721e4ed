// Players by the views that are equal on all clients, for calls that name one.
#pragma once

class SceneObject;

int ViewOf(const SceneObject* player);  // 0 for none
SceneObject* PlayerWithView(int view);  // or null
