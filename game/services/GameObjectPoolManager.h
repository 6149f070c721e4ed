// A small ring of copies that an effect makes for itself: footsteps, bubbles. It lives in the scene
// that was active when it was made and goes with it.
#pragma once

#include <deque>

#include "engine/SceneObject.h"
#include "engine/Template.h"

class GameObjectPoolManager {
public:
    GameObjectPoolManager(const std::string& poolName, int capacity, const Template<>& from);

    // The next copy; placing and activating it is the caller's work. Null once the pool is gone.
    SceneObject* GetObject();
    void DesposePool();
    bool IsValid();

private:
    std::deque<SceneObject*> _pool;  // valid as long as their holder lives
    Ref<SceneObject> _poolParent;
};
