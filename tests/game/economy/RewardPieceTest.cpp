#include <doctest/doctest.h>

#include "engine/Describe.h"
#include "engine/canvas/Label.h"
#include "engine/sound/Sound.h"
#include "game/GameSettings.h"
#include "game/combat/Arena.h"
#include "game/economy/pickups/BonusCoins.h"
#include "game/economy/pickups/CoinBurst.h"
#include "game/economy/pickups/CoinMergeControl.h"
#include "game/economy/pickups/XP.h"
#include "game/level/CoinFountain.h"
#include "game/skills/ExperienceLevelController.h"
#include "tests/game/Room.h"
#include "tests/game/StillBot.h"

namespace {
constexpr Vector3 position{5.5f, 0, 4};

struct ClearRoom : Room {
    explicit ClearRoom(bool isClear = true) {
        Stage().EndStageFlag = isClear;
        if (!isClear) Put("Beety", {2, 0, 8}, false);
        Stage().InitializeLevelParameters();
    }
    static int Pieces() { return int(Scenes::FindAll<XP>().size()); }
    static bool HasNoPieces() { return Pieces() == 0; }
    static CoinBurst& Burst(Vector3 where = position) {
        return *Create(TemplateNamed<CoinBurst>("CoinBurst"), where);
    }
};
}  // namespace

TEST_CASE("A fountain's coins wait for the last one, then fly to the players and disappear") {
    enum Case { Alone, WithBot, InSharedRun, GatheredEarly, BegunTwice };
    for (Case scenario : {Alone, WithBot, InSharedRun, GatheredEarly, BegunTwice}) {
        CAPTURE(scenario);
        ClearRoom room;
        if (scenario == WithBot) BotPartner::Instance = Scenes::NewObject("Bot")->Add<StillBot>();
        if (scenario == InSharedRun) GameSettings::GameState = GameState::Multiplayer;
        CoinFountain::Instance->ActivateEffect(position);
        room.Run(1);
        CHECK(Sound::IsPlaying("CoinFountainSound"));
        int poured = room.Pieces();
        CHECK(poured > 10);
        if (scenario == GatheredEarly) room.Stage().ManualCoinGather(0, true);
        if (scenario == BegunTwice) CoinFountain::Instance->ActivateEffect(position);
        room.Run(2);
        CHECK(room.Pieces() == (scenario == GatheredEarly ? 40 - poured : 40));
        CHECK(room.RunUntil(room.HasNoPieces) < 4);
        CHECK_FALSE(Sound::IsPlaying("CoinFountainSound"));
    }
}

TEST_CASE("A fountain in a corner keeps its coins in the room and off the spikes") {
    ClearRoom room;
    Vector3 corner{0.5f, 0, 9.5f}, spike{1.5f, 0, 8.5f};
    Create(TemplateNamed("Spike"), spike);
    CoinFountain::Instance->ActivateEffect(corner);
    room.Run(2.8f);
    for (XP* coin : Scenes::FindAll<XP>()) {
        CHECK(Arena().Has(coin->object->Position()));
        CHECK(Distance(coin->object->Position().Flat(), spike) > 0.7f);
    }
}

TEST_CASE("A fountain falls silent when the player leaves its room") {
    ClearRoom room;
    CoinFountain::Instance->ActivateEffect(position);
    room.Run(0.5f);
    Scenes::Load("Arena_Base");
    AdvanceFrames(5);
    CHECK(room.HasNoPieces());
    CHECK_FALSE(Sound::IsPlaying("CoinFountainSound"));
}

TEST_CASE(
    "Experience waits for flying coins, but not for those that stay until the room is clear") {
    for (bool isClear : {true, false}) {
        CAPTURE(isClear);
        ClearRoom room(isClear);
        room.Hero().Stats()->Level = 1;
        CoinFountain::Instance->ActivateEffect(position);
        ExperienceLevelController& bar = *ExperienceLevelController::Instance;
        const Label& level = *bar.object->FindChild("Progress/Experience/Text")->Get<Label>();
        bar.AddExperience(150, true);
        float seconds = room.RunUntil([&] { return level.GetText() == "LV.2"; });
        CHECK(seconds < 8);
        CHECK(room.HasNoPieces());
    }
}

TEST_CASE("A burst throws the given number of pieces, or coins according to the graphics quality") {
    ClearRoom room(false);
    for (auto [quality, count] : {std::pair{GraphicsQuality::Ultra, 4},
                                  {GraphicsQuality::Medium, 3},
                                  {GraphicsQuality::VeryLow, 1}}) {
        GameSettings::SelectedGraphicsQuality = quality;
        CoinBurst& burst = room.Burst();
        burst.ActivateEffect();
        CHECK(room.Pieces() == count);
        burst.DestroyCoinBurst();
        AdvanceFrame();
    }
    CoinBurst& burst = room.Burst();
    burst.ActivateEffect(10, true);
    CHECK_FALSE(burst.IsReadyToMerge());
    room.RunUntil([&] { return burst.IsReadyToMerge(); });
    for (XP* piece : Scenes::FindAll<XP>()) CHECK(piece->object->Position().y == 0.5f);
    room.Run(1);
    CHECK(room.Pieces() == 10);
    room.Stage().EndStageFlag = true;
    CHECK(room.RunUntil(room.HasNoPieces) < 3);
}

TEST_CASE("When there are more than six bursts, those close to each other merge") {
    for (int count : {6, 7}) {
        CAPTURE(count);
        ClearRoom room(false);
        auto* merge = Scenes::NewObject("Merge")->Add<CoinMergeControl>();
        ReadRecord(*merge, Json{{"_mergedClusterPrefab", "XP"}, {"_clusterMergeRadius", 1}});
        merge->MergeEnabled = true;
        for (int i = 0; i < count; ++i) {
            CoinBurst& burst = room.Burst({i == 0 ? 2.6f : 1.5f * float(i), 0, 2});
            burst.ActivateEffect(2, true);
            merge->AddCluster(&burst);
        }
        room.Run(2);
        merge->CheckForClusterMerge();
        room.Run(1);
        CHECK(room.Pieces() == (count == 6 ? 12 : 11));
    }
}

TEST_CASE("Coins in a bonus room count when the hero touches them") {
    ClearRoom room;
    for (float x : {5.4f, 5.6f, 9.0f}) Create(TemplateNamed("BonusCoin"), {x, 0, 4});
    AdvanceFrame();
    room.Hero().object->SetPosition(position);
    AdvanceFrames(3);
    CHECK(room.Stage().CoinsCollected == 4);
    CHECK(Scenes::FindAll<BonusCoins>().size() == 1);
}
