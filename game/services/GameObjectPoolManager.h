// A small ring of copies for a single effect, such as footsteps or bubbles. It belongs to the scene
// that was active when it was created, and is destroyed with it.
#pragma once

#include <deque>

#include "engine/SceneObject.h"
#include "engine/Template.h"

class GameObjectPoolManager {
public:
    GameObjectPoolManager(const std::string& poolName, int capacity, const Template<>& prefab);

    // Returns the next copy, for the caller to place and activate. Null once the pool is gone.
    SceneObject* GetObject();
    void DesposePool();
    bool IsValid();

private:
    std::deque<SceneObject*> _pool;  // valid as long as their parent exists
    Ref<SceneObject> _poolParent;
};
