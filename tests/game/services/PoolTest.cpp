#include <doctest/doctest.h>

#include "engine/Content.h"
#include "engine/Files.h"
#include "engine/Frame.h"
#include "engine/StartOver.h"
#include "game/services/GameObjectPoolManager.h"
#include "game/services/IPooledObject.h"
#include "game/services/PoolManager.h"
#include "tests/TestFolder.h"
#include "tests/TestLog.h"

namespace {
class Gate : public Component, public IPooledObject {
public:
    int uses = 0;
    void Initialize() override { ++uses; }
};
}  // namespace
DESCRIBE(Gate, Component)

namespace {
struct Pools {
    Pools() {
        StartOver();
        Content::SetFolder(TestFolder() + "/pools");
        WriteFile(Content::Folder() + "/templates/Gate.json", R"({"components": {"Gate": {}}})");
        WriteFile(Content::Folder() + "/scenes/Next.json", "{}");
        Content::Reload();
        manager = Scenes::NewObject("PoolManager")->Add<PoolManager>();
        Template<> gate = TemplateNamed("Gate");
        manager->_pools = {{"Growing", gate, 3},
                           {"W2_Mid", gate, 2, true, true},
                           {"W21_Mid", gate, 1, true, true}};
        AdvanceFrame();
    }
    ~Pools() {
        StartOver();
        Content::SetFolder("");
    }
    SceneObject* Take(const char* tag) { return manager->SpawnFromPool(tag, {1, 2, 3}); }
    PoolManager* manager;
};
}  // namespace

TEST_CASE_FIXTURE(Pools,
                  "A growing pool never hands out a copy twice, and its new copies come first") {
    std::vector<SceneObject*> seen;
    for (int i = 0; i < 8; ++i) {
        SceneObject* copy = Take("Growing");
        CHECK(std::find(seen.begin(), seen.end(), copy) == seen.end());
        CHECK(copy->Get<Gate>()->uses == 1);
        CHECK(copy->Position() == Vector3{1, 2, 3});
        seen.push_back(copy);
    }
    Scenes::Load("Next");
    AdvanceFrame();
    CHECK_FALSE(seen[0]->IsActive());
    CHECK(Take("Growing")->Get<Gate>()->uses <= 2);
}

TEST_CASE_FIXTURE(Pools,
                  "A pool that reuses copies hands them out in turn, and replaces lost ones") {
    manager->InitializeAllPoolsContaining("W2_");
    CHECK(Take("W21_Mid") == nullptr);
    SceneObject* first = Take("W2_Mid");
    SceneObject* second = Take("W2_Mid");
    CHECK(Take("W2_Mid") == first);
    CHECK(first->Get<Gate>()->uses == 2);
    second->SetParent(Scenes::NewObject("level"));
    second->Parent()->Destroy();
    AdvanceFrame();
    SceneObject* made = Take("W2_Mid");
    REQUIRE(made);
    CHECK(made->IsAlive());
}

TEST_CASE_FIXTURE(Pools, "Destroyed pools are empty until they are filled again") {
    manager->DestroyAllPools();
    CHECK(Take("Growing") == nullptr);
    manager->InitializePool("Growing");
    CHECK(Take("Growing"));
    TestLog log;
    manager->InitializePool("Fireworks");
    CHECK(log.Has("Pool Manager: Fireworks doesn't exist."));
}

TEST_CASE_FIXTURE(Pools, "A ring of copies disappears with its scene") {
    GameObjectPoolManager ring("Footsteps", 2, TemplateNamed("Gate"));
    SceneObject* first = ring.GetObject();
    CHECK(ring.GetObject() != first);
    CHECK(ring.GetObject() == first);
    Scenes::Load("Next");
    AdvanceFrame();
    TestLog log;
    CHECK(ring.GetObject() == nullptr);
    CHECK(log.Has("Pool disposed. Create new pool"));
}
