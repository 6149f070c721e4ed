#include <doctest/doctest.h>

#include "game/enemies/city/Chapter_04EnemySeven.h"
#include "game/enemies/desert/WormFireGround.h"
#include "tests/game/Room.h"

TEST_CASE("A P-52 drops poison on free ground, but not on stones or next to the walls") {
    Room room({}, "Arena_Party");
    SceneObject* stone = Scenes::FindAllByTag("Walls").at(0);
    auto& moth = *room.Put<Chapter_04EnemySeven>("P52", {5.5f, 0, 0}, false);
    moth.Stats()->MovementSpeed = 0;
    struct Case {
        Vector3 place;
        bool drops;
    };
    for (const Case& c : {Case{{5.5f, 0, 0.5f}, true},
                          {stone->Position().Flat(), false},
                          {{0.8f, 0, 0.5f}, false},
                          {{5.5f, 0, 9.2f}, false},
                          {{5.5f, 0, 0.5f}, true}}) {
        CAPTURE(c.place.x);
        CAPTURE(c.place.z);
        moth.object->SetPosition(c.place);
        moth.StartMove();
        auto puddle = [] { return Scenes::FindFirst<WormFireGround>() != nullptr; };
        CHECK((room.RunUntil(puddle, 4) < 4) == c.drops);
        for (auto* left : Scenes::FindAll<WormFireGround>()) left->object->Destroy();
    }
}
