// The hero's weapon, and what he shoots with it.
#include "engine/rendering/Shapes.h"
#include "engine/sound/SoundLog.h"
#include "game/combat/Weapon.h"
#include "game/items/DroppedItem.h"
#include "game/items/ItemManager.h"
#include "game/items/PlayerItemController.h"
#include "game/items/RarityLight.h"
#include "game/items/WeaponItemPlayerAdapter.h"
#include "game/multiplayer/FakePlayer.h"
#include "game/multiplayer/PlayerObservable.h"
#include "game/skills/NewBullet.h"
#include "tests/game/SignedInRoom.h"
#include "tests/game/multiplayer/Together.h"

static std::shared_ptr<Item> New(int id) {
    return ItemManager::ItemFromRecord({id, Text("new ", id), 1});
}

// Lists the models in a character's hands, then the speed, sound and flash of its shots.
static std::string DescribeWeapon(PlayerBehavior& character) {
    std::string description;
    for (auto* model : character.object->GetAllInChildren<WeaponItemPlayerAdapter>())
        description += model->object->name + " ";
    SoundLog::Clear();
    character.WeaponInHand->Shoot();
    for (NewBullet* bullet : Scenes::FindAll<NewBullet>()) {
        description += Text(bullet->Speed);
        bullet->object->Destroy();
    }
    return description + " " + SoundLog::Entries().back().name + " " +
           character.WeaponInHand->MuzzleFlash;
}
static const std::string WithStaff = "Staff 20 Hero_Shoot DefaultShoot";
static const std::string WithBlaster = "PulseBlaster(Clone) 22 PulseBlaster_Shoot PulseShoot";
static const std::string WithRifle = "ThunderRifle(Clone) 27 ThunderRifle_Shoot ThunderShoot";

TEST_CASE_FIXTURE(SignedInRoom,
                  "A hero shoots with the weapon he wears, or with his staff if there is none") {
    auto& wearer = *Hero().object->Get<PlayerItemController>();
    CHECK(DescribeWeapon(Hero()) == WithStaff);
    New(610)->Use(wearer);
    CHECK(DescribeWeapon(Hero()) == WithBlaster);
    CHECK(Hero().WeaponInHand->ShootPoint->Root() == Hero().object);
    std::shared_ptr<Item> rifle = New(620);
    rifle->Use(wearer);  // replaces the blaster
    CHECK(DescribeWeapon(Hero()) == WithRifle);
    New(410)->Use(wearer);  // armour
    CHECK(DescribeWeapon(Hero()) == WithRifle);

    SceneControl::Instance->LoadScene();
    AdvanceFrames(60);
    CHECK(DescribeWeapon(Hero()) == WithRifle);

    rifle->Remove(wearer);
    CHECK(DescribeWeapon(Hero()) == WithStaff);
    CHECK_FALSE(Hero().WeaponInHand->ShootPoint);
    New(610)->Use(wearer);
    ItemManager::Instance->equippedItems.clear();
    wearer.EquipItemsFromItemManager();
    CHECK(DescribeWeapon(Hero()) == WithStaff);
    CHECK_FALSE(log.Has("template"));
}

TEST_CASE_FIXTURE(SignedInRoom, "The left hand holds a weapon's grip, and hangs down without one") {
    SceneObject& arm = *Hero().object->FindChild("ArmLeft");
    Vector3 shoulder = arm.LocalPosition();
    for (int id : {610, 620}) {
        std::shared_ptr<Item> item = New(id);
        item->Use(*Hero().object->Get<PlayerItemController>());
        AdvanceFrames(2);
        Vector3 grip = Hero().WeaponInHand->LeftHandPosition->Position();
        CHECK(Distance(arm.FindChild("Hand")->Position(), grip) < 0.12f);  // the hand's thickness
        item->Remove(*Hero().object->Get<PlayerItemController>());
        CHECK(arm.LocalPosition() == shoulder);
    }
}

TEST_CASE_FIXTURE(SignedInRoom,
                  "An item shines in its rarity's colour, on the ground and in hand") {
    auto colorOf = [](SceneObject& shown) {
        return shown.GetInChildren<RarityLight>()->object->Get<Shapes>()->shapes[0].color.Get();
    };
    std::shared_ptr<Item> rare = New(621);
    auto* dropped = Create(PrefabManager::Instance->droppedItemPrefab);
    dropped->item = rare;
    AdvanceFrame();
    CHECK(colorOf(*dropped->object) == ItemManager::RarityColor(ItemRarity::RARE));
    rare->Use(*Hero().object->Get<PlayerItemController>());
    CHECK(colorOf(*Hero().object) == ItemManager::RarityColor(ItemRarity::RARE));
}

TEST_CASE_FIXTURE(
    SignedInRoom,
    "The partner's copy holds whatever weapon the partner's game reports, at any time") {
    auto* puppet = Create(TemplateNamed<FakePlayer>("HeroPuppet"), Vector3{8, 0, -5});
    auto& items = *puppet->object->Get<PlayerItemController>();
    items.ShowVisibleItem(610);  // in the frame in which the copy is created
    AdvanceFrames(2);
    CHECK(DescribeWeapon(*puppet) == WithBlaster);
    items.ShowVisibleItem(620);
    CHECK(DescribeWeapon(*puppet) == WithRifle);
    items.ShowVisibleItem(-1);
    CHECK(DescribeWeapon(*puppet) == WithStaff);
}

TEST_CASE("Both players see each other's weapon, even in the next room") {
    Together::Plan plan{{"Jungle_Clearing", "Jungle_Stones"}, {"Beety"}, 30};
    plan.isPlayed = true;
    plan.turn = [](Together::Turn& turn) {
        auto& items = ItemManager::Instance;
        if (!Player::Instance && items && items->equippedItems.empty()) {
            auto rifle = std::make_shared<VisiblyEquipableItem>();
            rifle->itemEquipmentType = ItemEquipmentType::WEAPON;
            rifle->ID = 620;
            rifle->prefabLocation = "ThunderRifle";
            GamesparksData::ItemDataGS[620] = rifle;
            if (turn.player == 0) items->equippedItems.push_back(rifle);
        }
        auto* puppet = Scenes::FindFirst<FakePlayer>();
        auto* model = puppet ? puppet->object->GetInChildren<WeaponItemPlayerAdapter>() : nullptr;
        if (model) turn.report = model->object->name;
    };
    plan.expectedHistories[0] = "Jungle_Clearing Staff Jungle_Stones ";
    plan.expectedHistories[1] = "Jungle_Clearing Staff ThunderRifle(Clone) Jungle_Stones ";
    Together run(plan);
    CHECK(run.HistoryOf(0) == plan.expectedHistories[0]);
    CHECK(run.HistoryOf(1) == plan.expectedHistories[1]);
}
