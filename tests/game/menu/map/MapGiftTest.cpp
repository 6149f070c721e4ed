// The gifts beside the path of the chapter map.
#include "engine/Input.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "game/economy/gifts/MapRewardUI.h"
#include "game/economy/rewards/CoinAndDiamondScreen.h"
#include "game/equipment/NotificationManager.h"
#include "game/items/ItemManager.h"
#include "game/menu/ManualScroll.h"
#include "game/menu/WorldScreenScrollControl.h"
#include "game/menu/map/ChapterPoint.h"
#include "game/stage/EndScreen.h"
#include "game/stage/RunReport.h"
#include "tests/game/menu/map/VeteranPlayer.h"

using GamesparksData::PlayerData;

namespace {
class GiftMap : public VeteranPlayer {
public:
    GiftMap() { Open(); }
    static void Tap(const char* path) {
        Input::PostTap(path);
        AdvanceFrames(30);
    }
    static void Open() { Tap("WorldScreen/Chapter"); }
    void ComeBack() {
        RestartAndReachMenu();
        Open();
    }
    static MapRewardUI* Find(const std::string& id) {
        for (auto* gift : Scenes::FindAll<MapRewardUI>())
            if (gift->reward.RewardID == id) return gift;
        return nullptr;
    }
    static void Take(const std::string& id) {
        for (int tap = 0; tap < 2; ++tap) Find(id)->OnClick();
        AdvanceFrames(2);
    }
    static int Blueprints() {
        return ItemManager::Instance->ScrollCount(ItemEquipmentType::WEAPON);
    }
    static std::string Part(MapRewardUI& gift, const char* name) {
        SceneObject* part = gift.object->FindChild(name);
        return part->IsActive() ? part->Get<Label>()->GetText() : "";
    }
};
}  // namespace

TEST_CASE("A gift on the map unlocks with its room, and all of its contents are given once") {
    GiftMap map;
    CHECK_FALSE(map.Find("Snow_Boss"));  // already collected
    int diamonds = PlayerData.Diamonds, blueprints = map.Blueprints();
    MapRewardUI& gift = *map.Find("City_Waves");
    CHECK(map.Part(gift, "Count") == "x3");
    gift.SetAvailability(false);
    CHECK(map.Part(gift, "Reach") == "Chapter\n4, room 7");
    map.Take("City_Waves");
    CHECK(PlayerData.Diamonds == diamonds);

    gift.SetAvailability(true);
    InternetConnectionCheck::HasInternet = false;
    map.Take("City_Waves");  // refused while offline
    InternetConnectionCheck::HasInternet = true;
    map.Take("City_Waves");
    SceneObject* cards = CoinAndDiamondScreen::Instance->object;
    CHECK(cards->FindChild("Screen/Reward/Left")->Get<Label>()->GetText() == "1/3");
    for (bool isBack : {false, true}) {
        if (isBack) map.ComeBack();
        CHECK(PlayerData.Diamonds == diamonds + 30);
        CHECK(map.Blueprints() == blueprints + 6);
    }
    CHECK_FALSE(map.Find("City_Waves"));

    CHECK(NotificationManager::Check_HasUnclamedRewards());
    map.Take("City_Boss");
    map.Take("Snow_Waves");
    CHECK_FALSE(NotificationManager::Check_HasUnclamedRewards());
}

TEST_CASE("A gift is neither lost nor given twice if the game closes while it is collected") {
    GiftMap map;
    int diamonds = PlayerData.Diamonds, blueprints = map.Blueprints();
    map.Find("City_Waves")->OnClick();
    map.ComeBack();
    CHECK(PlayerData.Diamonds == diamonds);
    map.backend->answers["DT_SAVE_MAP_REWARD"] = {};  // the gift is never recorded as collected
    for (int time = 0; time < 2; ++time) {
        map.Take("City_Waves");
        map.ComeBack();
        CHECK(PlayerData.Diamonds == diamonds + 30);
        CHECK(map.Blueprints() == blueprints + 6);
    }
}

TEST_CASE("A gift stays taken if the result of the last run is only confirmed later") {
    GiftMap map;
    map.backend->isSlow = true;
    RunReport::Send(EndScreen::DefeatResult(2));
    AdvanceFrames(2);
    map.Take("City_Waves");
    map.backend->isSlow = false;
    map.backend->ReleaseReplies();
    AdvanceFrames(60);  // the menu opens again
    map.Open();
    CHECK(map.Find("City_Boss"));
    CHECK_FALSE(map.Find("City_Waves"));
}

TEST_CASE("The map opens at the first unclaimed gift, or else at the chosen chapter") {
    GiftMap map;
    auto distanceFromMiddle = [](const SceneObject& part) {
        SceneObject& list = *WorldScreenScrollControl::Instance->object;
        SceneObject& canvas = *list.Root();
        Vector3 middle = list.Get<ManualScroll>()->AncorPoint->Position();
        return std::abs((canvas.ToLocal(part.Position()) - canvas.ToLocal(middle)).y);
    };
    CHECK(distanceFromMiddle(*map.Find("Snow_Waves")->object) < 1);
    CHECK(distanceFromMiddle(*ChapterPoint::CurrentActivePoint->object) > 400);
    for (const char* gift : {"Snow_Waves", "City_Boss", "City_Waves"}) map.Take(gift);
    map.ComeBack();
    CHECK(distanceFromMiddle(*ChapterPoint::CurrentActivePoint->object) < 300);
}
