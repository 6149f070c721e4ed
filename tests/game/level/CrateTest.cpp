#include "engine/Random.h"
#include "engine/animation/Animator.h"
#include "game/combat/DamageControl.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/InstantDamage.h"
#include "game/economy/pickups/Heart.h"
#include "game/economy/pickups/XP.h"
#include "game/items/DroppedItem.h"
#include "game/items/ItemManager.h"
#include "game/level/HealingCrates.h"
#include "game/level/RewardCrates.h"
#include "game/level/StageExits.h"
#include "game/stage/DropController.h"
#include "game/stage/SceneControl.h"
#include "tests/game/Room.h"
#include "tests/game/SignedInRoom.h"
#include "tests/game/multiplayer/Together.h"

namespace {
int CountPieces(const char* name) {
    auto pieces = Scenes::FindAll<XP>();
    return int(std::count_if(pieces.begin(), pieces.end(), [&](XP* piece) {
        return piece->object->Parent()->name.starts_with(name);
    }));
}
}  // namespace

TEST_CASE_FIXTURE(SignedInRoom,
                  "A bonus crate gives the first reward within its roll and all that follow") {
    struct Case {
        int roll, gems, coins;
    };
    struct Opened : CrateBonusLevel {
        using CrateBonusLevel::CalculateDropChance;
    };
    GamesparksData::BonusLevelCratesGS[92] = {92,
                                              {{RewardTypeEventCrate::Diamond, 10, 1},
                                               {RewardTypeEventCrate::Coin, 50, 20},
                                               {RewardTypeEventCrate::Scroll, 20, 2}},
                                              20};
    for (Case expected :
         {Case{5, 1, 20}, {30, 1, 20}, {31, 0, 20}, {80, 0, 20}, {81, 0, 0}, {99, 0, 0}}) {
        CAPTURE(expected.roll);
        auto* crate = Put<CrateBonusLevel>("BonusCrate");
        uint64_t seed = 1;
        while (Random(seed).Range(0, 100) != expected.roll) ++seed;
        Chance().Seed(seed);
        (crate->*&Opened::CalculateDropChance)();
        CHECK(crate->Stats()->HeartDropChance == 20);
        int coins = Stage().CoinsCollected;
        size_t loot = ItemManager::playthroughPickedUpLoot.size();
        int gems = GamesparksData::PlayerData.Diamonds;
        Kill(crate);
        CHECK(CountPieces("Diamond") == expected.gems);
        CHECK(CountPieces("XP") == (expected.coins ? 4 : 0));
        AdvanceFrames(100);
        CHECK(Scenes::FindFirst<XP>() == nullptr);  // all have flown to the hero
        CHECK(Stage().CoinsCollected - coins == expected.coins);
        CHECK(ItemManager::playthroughPickedUpLoot.size() == loot + 1);
        CHECK(GamesparksData::PlayerData.Diamonds - gems == expected.gems);
    }
}

TEST_CASE_FIXTURE(SignedInRoom,
                  "The crate at the end of a run can be targeted only once the room is clear") {
    EnemyBehavior* guard = Put<EnemyBehavior>("HealingCrate");
    Stage().InitializeLevelParameters();
    SceneObject* door = Scenes::NewObject("Door");
    door->Add<DoorRotation>();
    auto isOpening = [&] {
        AdvanceFrames(40);
        return door->Rotation() != Quaternion();
    };
    for (bool hasLoot : {false, true}) {
        CAPTURE(hasLoot);
        GameSettings::CrateOnFinalLevel = true;
        auto* crate =
            Create(TemplateNamed<ModificatorCrateEnemy>("ModificatorCrate"), {5.5f, 0, 4});
        if (hasLoot) crate->object->Add<DropController>();
        AdvanceFrames(10);
        DropController* drops = crate->object->Get<DropController>();
        REQUIRE(drops);
        CHECK(drops->itemsToDrop.size() == (hasLoot ? 0 : 1));
        if (guard) {
            CHECK(crate->object->tag == "Untagged");
            CHECK(Hero().ClossestEnemy != crate->object);
            Kill(std::exchange(guard, nullptr));
            AdvanceFrames(2);
        }
        CHECK(crate->object->tag == "CrateModificator");
        CHECK(Hero().ClossestEnemy == crate->object);
        if (!hasLoot) CHECK_FALSE(isOpening());
        Kill(crate);
        CHECK_FALSE(GameSettings::CrateOnFinalLevel);
        CHECK(isOpening());
    }
}

TEST_CASE_FIXTURE(SignedInRoom,
                  "The crate in the hardest bonus room gives the item that the backend made") {
    auto* crate = Put<CrateForEpicBadBonus>("EpicBonusCrate");
    AdvanceFrames(8);
    Kill(crate);
    REQUIRE(ItemManager::playthroughPickedUpLoot.size() == 1);
    CHECK_FALSE(ItemManager::playthroughPickedUpLoot[0]->LocalID.empty());
}

TEST_CASE_FIXTURE(Room,
                  "Chests and healing crates heal the hero who breaks them, and never hurt him") {
    for (auto [name, count] : {std::pair{"HeartChest", 1}, {"HealingCrate", 3}}) {
        CAPTURE(name);
        auto* crate = Put(name, {5.5f, 0, -4.5f});
        int health = Hero().Stats()->CurrentHP = Hero().Stats()->MaxHealth / 2;
        Run(1);
        CHECK(HeroHealth() == health);
        Vector3 cratePosition = crate->object->Position();
        crate->Stats()->DamageControl->AddDamage(std::make_shared<CollisionDamage>(20), nullptr);
        AdvanceFrames(2);
        CHECK((crate->object->Get<Animator>()->State() == "Jump") == (count == 3));
        crate->Stats()->CurrentHP = 0;
        AdvanceFrame();
        std::vector<Heart*> hearts = Scenes::FindAll<Heart>();
        CHECK(int(hearts.size()) == count);
        if (count == 1) {
            Vector3 offset = hearts[0]->object->Position() - cratePosition;
            CHECK(std::min(offset.x, offset.z) > 0.9f);
            CHECK(std::max(offset.x, offset.z) < 2.2f);
        }
        Run(3);
        CHECK(HeroHealth() > health);
    }
}

TEST_CASE("Crates break the same way for both players") {
    for (const char* other : {"BonusCrate", "HeartChest"}) {
        CAPTURE(other);
        Together fight({other, "HealingCrate"}, 14);
        CHECK(fight.Differences() == "");
        CHECK(fight.EnemiesLeft() == 0);
    }
}
