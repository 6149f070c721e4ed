#include "engine/canvas/Label.h"
#include "engine/sound/SoundLog.h"
#include "game/economy/rewards/ChestControllerAlternate.h"
#include "game/economy/rewards/CoinAndDiamondScreen.h"
#include "game/economy/rewards/MenuSceneTopBarRewardManager.h"
#include "game/economy/rewards/RewardImageInstantiator.h"
#include "game/economy/rewards/RewardsParticleMenuScene.h"
#include "game/menu/TopBarUiNew.h"
#include "tests/game/menu/Menu.h"

using GamesparksData::PlayerData;

namespace {
class MenuAfterRun : public Menu {
public:
    void Run(SegmentInformation result, int coinsEarned) {
        GameSettings::HasPlayedGame = true;
        Scenes::Load("Arena_Start");
        AdvanceFrames(3);
        PlayerData.Coins += coinsEarned;
        GameSettings::SegmentInformation = result;
        Scenes::Load("MenuScene");
        AdvanceFrames(3);
    }
    std::string ShownCoins() const { return TopBarUiNew::Instance->CoinText->GetText(); }
    // Returns how many pieces fly, and stores what the bar shows when the first one arrives.
    template <class Piece>
    int CountPieces() {
        std::set<Piece*> seen;
        for (int frame = 0; frame < 240; ++frame) {
            AdvanceFrame();
            auto flying = Scenes::FindAll<Piece>();
            if (!seen.empty() && shownAtArrival.empty() && flying.size() < seen.size())
                shownAtArrival = ShownCoins();
            seen.insert(flying.begin(), flying.end());
        }
        CHECK(Scenes::FindAll<Piece>().empty());
        return int(seen.size());
    }
    int coins = PlayerData.Coins;
    std::string shownAtArrival;
};
}  // namespace

TEST_CASE_FIXTURE(MenuAfterRun,
                  "A run's coins fly to the top bar, which counts up once the first arrives") {
    SUBCASE("won") {
        Run(SegmentInformation::Won, 300);
        CHECK(CountPieces<RewardsParticleMenuScene>() == 10);
    }
    SUBCASE("lost") {
        Run(SegmentInformation::Lose, 300);
        CHECK(CountPieces<RewardsParticleMenuScene>() == 5);
    }
    CHECK(shownAtArrival == Text(coins));
    CHECK(ShownCoins() == Text(coins + 300));
    CHECK_FALSE(MenuSceneTopBarRewardManager::Instance->StartCoinTopBarAnim);
    CHECK(SoundLog::Count("TopBarCollectCoins") > 0);

    PlayerData.Coins += 40;  // gained in the menu
    shownAtArrival.clear();
    CHECK(CountPieces<RewardsParticleMenuScene>() > 0);
    CHECK(shownAtArrival == Text(coins + 300));
    CHECK(ShownCoins() == Text(coins + 340));
}

TEST_CASE_FIXTURE(MenuAfterRun, "Coins are neither counted nor heard while a reward card is open") {
    PlayerData.Coins += 1000;
    while (ShownCoins() == Text(coins)) AdvanceFrame();
    CoinAndDiamondScreen::ShowReward("Gift", "Won", 1, "");
    AdvanceFrames(20);
    SoundLog::Clear();
    AdvanceFrames(90);
    CHECK(SoundLog::Count("TopBarCollectCoins") == 0);
    Tap("RewardScreen/Screen/Close");
    AdvanceFrames(120);
    CHECK(SoundLog::Count("TopBarCollectCoins") > 0);
    CHECK(ShownCoins() == Text(coins + 1000));
}

TEST_CASE_FIXTURE(MenuAfterRun, "Gems and energy gained in the menu fly to the top bar too") {
    for (int time = 0; time < 2; ++time) {
        PlayerData.Diamonds += 20;
        CHECK(CountPieces<RewardsParticleMenuScene>() == 6);
        PlayerData.Diamonds -= 20;
        CHECK(CountPieces<RewardsParticleMenuScene>() == 0);
    }
    PlayerData.Energy = 1;
    AdvanceFrame();
    for (auto [gain, pieces] : {std::pair{20, 8}, {5, 5}, {1, 0}}) {
        PlayerData.Energy += gain;
        CHECK(CountPieces<RewardImageMoving>() == pieces);
    }
}

TEST_CASE_FIXTURE(MenuAfterRun,
                  "Every item that was won flies to the equipment, and nothing else does") {
    for (auto [background, items] : {std::pair{"ItemRare", 1}, {"", 0}}) {
        CoinAndDiamondScreen::ShowReward("Gift", "Won", 1, background);
        AdvanceFrames(60);
        Tap("RewardScreen/Screen/Close");
        CHECK(CountPieces<RewardImageMoving>() == items);
    }
    for (size_t items : {1, 3}) {
        ChestControllerAlternate::Instance->ShowScreen(std::vector<ChestItem>(items));
        AdvanceFrames(40);
        Tap("ChestScreen/Screen/Open");
        AdvanceFrames(240);
        Tap("ChestScreen/Screen/Buttons/Close");
        CHECK(CountPieces<RewardImageMoving>() == int(items));
    }
}
