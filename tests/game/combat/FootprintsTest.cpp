#include <doctest/doctest.h>

#include "engine/Content.h"
#include "engine/Files.h"
#include "engine/Frame.h"
#include "engine/Scenes.h"
#include "engine/StartOver.h"
#include "tests/TestFolder.h"

static std::vector<SceneObject*> Prints() {  // oldest first
    std::vector<SceneObject*> prints;
    SceneObject* pool = Scenes::Find("ObjectPool: Footsteps");
    for (SceneObject* print : pool ? pool->Children() : prints)
        if (print->IsActiveSelf()) prints.push_back(print);
    return prints;
}

TEST_CASE("A walking character leaves alternating left and right footprints, in every scene") {
    StartOver();
    Content::SetFolder(TestFolder() + "/footprints");
    WriteFile(Content::Folder() + "/templates/Print.json", R"({"children": {"Picture": {}}})");
    WriteFile(Content::Folder() + "/templates/Walker.json", R"({
        "children": {"Body": {}},
        "components": {"FootstopEffectV2": {
            "_transform": "Body", "_FootstepPrefab": "Print", "_FootstepOffset": 0.25 }}})");
    WriteFile(Content::Folder() + "/scenes/Next.json", "{}");

    SceneObject* walker = Create(TemplateNamed("Walker"));
    walker->KeepAcrossScenes();
    auto walk = [&](int frames) {
        for (; frames > 0; --frames) {
            walker->SetPosition(walker->Position() + Vector3(0, 0, 0.05f));
            AdvanceFrame();
        }
    };
    AdvanceFrames(60);
    CHECK(Prints().empty());
    walk(60);
    REQUIRE(Prints().size() >= 3);
    for (size_t i = 0; i < 3; ++i) {
        float side = i % 2 ? 1 : -1;
        CHECK(Prints()[i]->Position().x == side * 0.25f);
        CHECK(Prints()[i]->Children()[0]->LocalScale().x == -side);
    }
    Scenes::Load("Next");
    AdvanceFrame();
    CHECK(Prints().empty());
    walk(60);
    CHECK(Prints().size() >= 2);

    StartOver();
    Content::SetFolder("");
}
