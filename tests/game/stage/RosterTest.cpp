#include <doctest/doctest.h>

#include "game/combat/EnemyHealthUI.h"
#include "game/items/ItemManager.h"
#include "game/stage/DropController.h"
#include "tests/game/Fight.h"
#include "tests/game/Room.h"

TEST_CASE("Setting up the level again keeps inactive enemies, omits dying ones and adds new ones") {
    Fight fight;
    std::vector<EnemyBehavior*> expected = fight.Enemies();
    REQUIRE(expected.size() > 2);
    expected[0]->object->SetActive(false);
    expected[1]->Stats()->CurrentHP = 0;
    AdvanceFrame();
    REQUIRE(expected[1]->IsDead);
    expected.erase(expected.begin() + 1);
    expected.push_back(Create(TemplateNamed<EnemyBehavior>("Beety"), {2, 0, 2}));
    Vector3 position{8, 0, 1};  // far from the hero's starting position
    fight.Hero().object->SetPosition(position);
    for (int i = 0; i < 2; ++i) fight.Stage().InitializeLevelParameters();
    AdvanceFrame();
    CHECK(fight.Enemies() == expected);
    CHECK(fight.Stage().NumberOfEnemies == int(expected.size()));
    CHECK(Distance(fight.Hero().object->Position(), position) < 0.5f);

    std::vector<EnemyHealthUI*> bars = Scenes::FindAll<EnemyHealthUI>();
    CHECK(bars.size() == expected.size());
    CHECK(std::count_if(bars.begin(), bars.end(), [](auto* bar) { return bar->IsShown(); }) ==
          int(expected.size()) - 1);
}

TEST_CASE("An enemy made of fighting parts is replaced and removed as a whole") {
    Room room({TemplateNamed("Pepper")});
    Ref<EnemyBehavior> whole = Scenes::FindFirst<EnemyBehavior>();
    whole->object->tag = "";
    Ref<SceneObject> parts[] = {Create(TemplateNamed("Beety"), whole->object),
                                Create(TemplateNamed("Beety"), whole->object)};
    room.Stage().EnemyDictionary.Clear();
    room.Stage().InitializeLevelParameters();
    CHECK(room.Stage().NumberOfEnemies == 2);
    parts[1]->Add<DropController>()->itemsToDrop.push_back(std::make_shared<EquipableItem>());
    int health = whole->Stats()->CurrentHP;
    room.Stage().ReinstantiateEnemies();
    AdvanceFrames(2);
    CHECK_FALSE((whole || parts[0] || parts[1]));
    Ref<EnemyBehavior> fresh = Scenes::FindFirst<EnemyBehavior>();
    REQUIRE(fresh);
    CHECK(fresh->Stats()->CurrentHP == health / 2);
    auto* drops = fresh->object->Get<DropController>();
    CHECK((drops && drops->itemsToDrop.size() == 1));  // the run's loot isn't lost
    CHECK(room.Stage().NumberOfEnemies == 1);

    fresh->object->SetParent(Create(TemplateNamed("Pepper")));
    Ref<SceneObject> parent = fresh->object->Parent();
    room.Stage().KillAllEnemies();
    CHECK_FALSE(parent);
}

TEST_CASE("An enemy that hasn't had its first frame yet is replaced as well") {
    Room room({TemplateNamed("Pepper")});
    EnemyParameters& stats = *Scenes::FindFirst<EnemyBehavior>()->Stats();
    int health = std::exchange(stats.CurrentHP, 0);
    stats.ParametersInitialized = false;  // as before its first frame
    room.Stage().ReinstantiateEnemies();
    AdvanceFrames(2);
    REQUIRE(room.Stage().NumberOfEnemies == 1);
    CHECK(Scenes::FindFirst<EnemyBehavior>()->Stats()->CurrentHP == health);
}
