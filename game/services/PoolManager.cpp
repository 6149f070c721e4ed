#include "game/services/PoolManager.h"

#include "engine/Content.h"
#include "game/services/IPooledObject.h"

DESCRIBE(Pool, void, Tag, _prefab, _size, _reuseObjects, _initializeOnDemand)
DESCRIBE(PoolManager, Component, _pools)

Ref<SceneObject> Pool::MakeCopy() const {
    SceneObject* copy = Create(_prefab, PoolManager::Instance->object);
    if (!copy) return nullptr;
    copy->SetLocalPosition({});
    copy->SetActive(false);
    return copy;
}

void Pool::Fill() {
    _gameObjects.clear();
    for (int i = 0; i < _size; ++i) _gameObjects.push_back(MakeCopy());
    _usedObjects = 0;
    IsInitialized = true;
}

// Puts the new copies in front of the old ones.
void Pool::Grow() {
    for (int i = 0; i < _size; ++i) _gameObjects.insert(_gameObjects.begin() + i, MakeCopy());
}

SceneObject* Pool::HandOut(Vector3 position, Quaternion rotation) {
    if (!_reuseObjects) {
        if (int(_gameObjects.size()) - 1 == _usedObjects) Grow();
        ++_usedObjects;
    }
    Ref<SceneObject> copy = _gameObjects.front();
    _gameObjects.pop_front();
    if (!copy) copy = MakeCopy();  // destroyed along with the level object it was attached to
    _gameObjects.push_back(copy);
    if (!copy) return nullptr;
    copy->SetRotation(rotation);
    copy->SetPosition(position);
    copy->SetActive(true);
    return copy.Get();
}

void Pool::Deactivate() {
    for (auto& copy : _gameObjects)
        if (copy) copy->SetActive(false);
    _usedObjects = 0;
}

void Pool::Destroy() {
    for (auto& copy : _gameObjects)
        if (copy) copy->Destroy();
    _gameObjects.clear();
    IsInitialized = false;
    _usedObjects = 0;
}

void PoolManager::OnCreate() {
    if (Instance) return;
    Instance = this;
    object->KeepAcrossScenes();
}

void PoolManager::OnEnable() {
    Scenes::loaded.Add(this, &PoolManager::OnSceneLoaded);
    Content::reloaded.Add(this, &PoolManager::Refill);
}
void PoolManager::OnDisable() {
    Scenes::loaded.Remove(this, &PoolManager::OnSceneLoaded);
    Content::reloaded.Remove(this, &PoolManager::Refill);
}

// Shows changed content at once.
void PoolManager::Refill() {
    for (auto& [tag, pool] : _poolDictionary) {
        pool->Destroy();
        pool->Fill();
    }
}

void PoolManager::OnFirstFrame() {
    _poolDictionary.clear();
    for (Pool& pool : _pools) {
        if (pool._initializeOnDemand) continue;
        pool.Fill();
        _poolDictionary[pool.Tag] = &pool;
    }
}

void PoolManager::OnSceneLoaded(const std::string& scene) {
    for (auto& [tag, pool] : _poolDictionary) pool->Deactivate();
    if (scene == "MenuScene")
        for (Pool& pool : _pools) pool.Deactivate();
}

SceneObject* PoolManager::SpawnFromPool(const std::string& tag, Vector3 position,
                                        Quaternion rotation) {
    auto found = _poolDictionary.find(tag);
    if (found == _poolDictionary.end()) return nullptr;
    SceneObject* copy = found->second->HandOut(position, rotation);
    if (!copy) return nullptr;
    for (IPooledObject* pooled : copy->GetAllInChildren<IPooledObject>()) pooled->Initialize();
    return copy;
}

void PoolManager::InitializePool(const std::string& tag) {
    auto pool =
        std::find_if(_pools.begin(), _pools.end(), [&](Pool& pool) { return pool.Tag == tag; });
    if (pool == _pools.end()) return LogError("Pool Manager: ", tag, " doesn't exist.");
    if (pool->IsInitialized) return;
    pool->Fill();
    _poolDictionary[tag] = &*pool;
}

void PoolManager::InitializeAllPoolsContaining(const std::string& tag) {
    if (tag.empty()) return;
    for (Pool& pool : _pools)
        if (pool._initializeOnDemand && !pool.IsInitialized && pool.Tag.find(tag) != tag.npos)
            InitializePool(pool.Tag);
}

void PoolManager::FillForRun(const std::string& tag) {
    DestroyAllPools();
    InitializeAllPoolsContaining(tag);
    InitializePool("Fireworks");
}

void PoolManager::DestroyAllPools() {
    for (auto& [tag, pool] : _poolDictionary) pool->Destroy();
    _poolDictionary.clear();
}

void PoolManager::DestroyAllOnDemandPools() {
    for (Pool& pool : _pools) {
        if (!pool._initializeOnDemand || !pool.IsInitialized) continue;
        pool.Destroy();
        _poolDictionary.erase(pool.Tag);
    }
}

void PoolManager::CheckContent(ContentReport& report) const {
    std::map<std::string, int> tags;
    for (const Pool& pool : _pools) {
        report.Check(pool._size >= 1, Text("the pool ", pool.Tag, " needs a _size of at least 1"));
        report.Check(bool(pool._prefab), Text("the pool ", pool.Tag, " needs a _prefab"));
        report.Check(++tags[pool.Tag] == 1, Text("two pools have the tag ", pool.Tag));
    }
}
