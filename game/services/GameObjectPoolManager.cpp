#include "game/services/GameObjectPoolManager.h"

GameObjectPoolManager::GameObjectPoolManager(const std::string& poolName, int capacity,
                                             const Template<>& prefab)
    : _poolParent(Scenes::NewObject("ObjectPool: " + poolName)) {
    for (int i = 0; i < capacity; ++i) {
        SceneObject* copy = Create(prefab, _poolParent.Get());
        if (!copy) return;
        copy->SetActive(false);
        _pool.push_back(copy);
    }
}

SceneObject* GameObjectPoolManager::GetObject() {
    if (!IsValid()) {
        LogError("Pool disposed. Create new pool");
        return nullptr;
    }
    SceneObject* next = _pool.front();
    _pool.pop_front();
    _pool.push_back(next);
    return next;
}

void GameObjectPoolManager::DesposePool() {
    if (_poolParent) _poolParent->Destroy();
    _pool.clear();
}

bool GameObjectPoolManager::IsValid() {
    if (!_poolParent) _pool.clear();
    return !_pool.empty();
}
