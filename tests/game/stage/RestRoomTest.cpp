#include <doctest/doctest.h>

#include <set>

#include "engine/Random.h"
#include "engine/canvas/CanvasGroup.h"
#include "game/services/Loader.h"
#include "game/stage/Helper05Scene.h"
#include "game/stage/RunLuck.h"
#include "tests/game/Room.h"

TEST_CASE("After a safe room with mere lights, the next one is sure to have a heal stone") {
    Room room;
    Template<> safeRoom = TemplateNamed("Helper05Scene");
    Create(safeRoom);
    AdvanceFrame();
    CHECK(Scenes::Find("SkullLights(Clone)") != nullptr);
    CHECK(RunRandom::Luck.SpecialSkillBlessingInstantiate);
    Scenes::Find("SkullLights(Clone)")->Destroy();
    AdvanceFrame();
    Create(safeRoom);
    AdvanceFrame();
    CHECK(Scenes::Find("SkullLights(Clone)") == nullptr);
    CHECK_FALSE(RunRandom::Luck.SpecialSkillBlessingInstantiate);
}

TEST_CASE("Safe rooms can have a heal stone, skills, a video totem or mere lights") {
    Room room;
    std::set<std::string> found;
    for (uint64_t seed = 0; seed < 100; ++seed) {
        Chance().Seed(seed);
        Create(TemplateNamed("Helper05Scene"));
        AdvanceFrame();
        for (const char* offer : {"HealStone", "SkillPickup", "VideoTotem", "SkullLights"}) {
            SceneObject* encounter = Scenes::Find(std::string(offer) + "(Clone)");
            if (!encounter) continue;
            found.insert(offer);
            encounter->Destroy();
        }
    }
    CHECK(found.size() == 4);
}

TEST_CASE("The menu's loading screen closes by itself after twenty seconds") {
    Room room;
    auto* loader = Create(TemplateNamed<Loader>("Loader"));
    loader->EnableLoader();
    room.Run(15);
    loader->EnableLoader();  // keeps the remaining time
    room.Run(4.9f);
    CHECK(loader->object->Get<CanvasGroup>()->blocksTouches);
    room.Run(0.2f);
    CHECK_FALSE(loader->object->Get<CanvasGroup>()->blocksTouches);
}
