// Pools of level pieces and effects that a run uses again and again. Each pool is addressed by its
// tag; the menu fills the pools of the chapter about to be played.
#pragma once

#include <deque>
#include <map>

#include "engine/Component.h"
#include "engine/Template.h"

struct Pool {
    std::string Tag;
    Template<> _prefab;
    int _size = 1;                     // copies created at first, and each time the pool grows
    bool _reuseObjects = false;        // hands out copies in turn, even those still in use
    bool _initializeOnDemand = false;  // otherwise filled when the manager starts

    bool IsInitialized = false;
    int _usedObjects = 0;  // handed out since the pool was filled or deactivated
    std::deque<Ref<SceneObject>> _gameObjects{};  // the next one first

    void Fill();
    SceneObject* HandOut(Vector3 position, Quaternion rotation);
    void Deactivate();
    void Destroy();

private:
    void Grow();
    Ref<SceneObject> MakeCopy() const;
};

class PoolManager : public Component {
public:
    static inline Ref<PoolManager> Instance;

    std::vector<Pool> _pools;

    // Returns the next copy, placed, active and initialised; null if no filled pool has the tag.
    SceneObject* SpawnFromPool(const std::string& tag, Vector3 position, Quaternion rotation = {});
    void InitializePool(const std::string& tag);
    void InitializeAllPoolsContaining(const std::string& tag);  // on-demand pools only
    void FillForRun(const std::string&
                        tag);  // fills the pools that runs with this tag need, and empties the rest
    void DestroyAllPools();
    void DestroyAllOnDemandPools();
    void CheckContent(ContentReport& report) const override;

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnFirstFrame() override;
    void OnDisable() override;
    void OnSceneLoaded(const std::string& scene);
    void Refill();

    std::map<std::string, Pool*> _poolDictionary;  // the filled ones, by tag
};
