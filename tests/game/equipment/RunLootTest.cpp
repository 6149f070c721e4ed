#include "game/enemies/core/DropController.h"
#include "game/equipment/ItemManager.h"
#include "tests/game/SignedInRoom.h"

using GamesparksData::PlayerData;

TEST_CASE_FIXTURE(SignedInRoom,
                  "An enemy carries what the run drops, from its level on and only once") {
    constexpr int Blaster = 610, Blueprints = 901, Unknown = 12345;
    PlayerData.LootDrop.Items = {{{Unknown, "none", 1}, 3}, {{Blaster, "found", 1}, 3}};
    PlayerData.LootDrop.Scrolls = {{{Blueprints, 4}, 3}};
    LootDropController::ConfigureLootDropList();
    LootDropController::ConfigureLootDropList();  // the same run: nothing twice

    auto countCarried = [](const EnemyBehavior* enemy) {
        auto* drops = enemy->object->Get<DropController>();
        return drops ? int(drops->itemsToDrop.size()) : 0;
    };
    SceneControl::CurrentScene = 4;
    Stage().InitializeLevelParameters();  // nobody there to carry anything
    EnemyBehavior* enemy = Put("Beety");
    SceneControl::CurrentScene = 3;
    Stage().InitializeLevelParameters();
    CHECK(countCarried(enemy) == 0);
    SceneControl::CurrentScene = 4;
    for (int i = 0; i < 2; ++i) Stage().InitializeLevelParameters();
    CHECK(countCarried(enemy) == 2);

    Kill(enemy);
    AdvanceFrames(200);
    const auto& loot = ItemManager::playthroughPickedUpLoot;
    REQUIRE(loot.size() == 2);
    CHECK(loot[0]->LocalID == "found");
    CHECK(std::dynamic_pointer_cast<ScrollItem>(loot[1])->count == 4);
}
