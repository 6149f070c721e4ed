#include "game/items/DroppedItem.h"
#include "game/items/ItemManager.h"
#include "game/stage/DropController.h"
#include "game/stage/LevelToMatrix.h"
#include "game/stage/LootDropController.h"
#include "tests/game/Fight.h"
#include "tests/game/SignedInRoom.h"

using GamesparksData::PlayerData;

TEST_CASE_FIXTURE(
    SignedInRoom,
    "The run's loot goes to an enemy as soon as the loot's level is reached, and only once") {
    constexpr int Blaster = 610, Blueprints = 901, Unknown = 12345;
    PlayerData.LootDrop.Items = {{{Unknown, "none", 1}, 3}, {{Blaster, "found", 1}, 3}};
    PlayerData.LootDrop.Scrolls = {{{Blueprints, 4}, 3}};
    LootDropController::ConfigureLootDropList();
    LootDropController::ConfigureLootDropList();  // the same run adds nothing twice

    auto countCarried = [](const EnemyBehavior* enemy) {
        auto* drops = enemy->object->Get<DropController>();
        return drops ? int(drops->itemsToDrop.size()) : 0;
    };
    SceneControl::CurrentScene = 4;
    Stage().InitializeLevelParameters();  // there is no enemy to carry anything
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

TEST_CASE(
    "A cleared room yields at once what its dead enemies carried, but not what its crates hold") {
    Fight fight;
    std::vector<EnemyBehavior*> enemies = fight.Enemies();
    Ref<SceneObject> last = enemies.back()->object;
    auto* crate = Create(TemplateNamed<EnemyBehavior>("ModificatorCrate"), {5.5f, 0, 4});
    for (SceneObject* carrier : {last.Get(), crate->object})
        carrier->Add<DropController>()->itemsToDrop = {std::make_shared<EquipableItem>()};
    AdvanceFrames(5);
    for (EnemyBehavior* enemy : enemies) enemy->Stats()->CurrentHP = 0;
    AdvanceFrames(3);
    REQUIRE(fight.Stage().EndStageFlag);
    CHECK(last);
    CHECK(ItemManager::playthroughPickedUpLoot.size() == 1);
    crate->Stats()->CurrentHP = 0;  // it can still be broken
    AdvanceFrames(60);
    CHECK(ItemManager::playthroughPickedUpLoot.size() == 2);
}

TEST_CASE("Dropped items stay in the room until all enemies are dead, then fly to the hero") {
    Fight fight;
    fight.PreventLevelUps();
    fight.Hero().Stats()->IsInvincible = true;
    auto droppedItems = [] { return Scenes::FindAll<DroppedItem>(); };
    const auto& loot = ItemManager::playthroughPickedUpLoot;
    Vector3 corner = LevelToMatrix::Instance->StartPosition->Position();
    auto drop = [&] {
        Create(TemplateNamed<DroppedItem>("DroppedItem"), corner)->item =
            std::make_shared<EquipableItem>();
    };
    for (int i = 0; i < 8; ++i) drop();
    AdvanceFrames(40);
    CHECK(loot.empty());
    for (DroppedItem* item : droppedItems()) {
        CHECK(item->object->Position().x >= corner.x);
        CHECK(item->object->Position().z >= corner.z);
    }

    drop();  // is still in the air when the room is clear
    for (EnemyBehavior* enemy : fight.Enemies()) enemy->Stats()->CurrentHP = 0;
    AdvanceFrames(3);
    CHECK(loot.size() == 9);
    AdvanceFrames(50);
    fight.Stage().GamePause = GamePause::YES;
    AdvanceFrames(60);
    CHECK(droppedItems().size() == 9);
    fight.Stage().GamePause = GamePause::NO;
    AdvanceFrames(60);
    CHECK(droppedItems().empty());
    CHECK(loot.size() == 9);
}
