#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/Scenes.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksCommonRequests.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/GamesparksShortCodes.h"
#include "game/economy/pickups/CoinToCollect.h"
#include "game/economy/pickups/XP.h"
#include "game/equipment/ItemManager.h"
#include "game/level/LevelToMatrix.h"
#include "game/progression/ChallengesPopup.h"
#include "game/services/InGameEvents.h"
#include "game/services/ResourcesManager.h"
#include "game/services/ScreenControl.h"
#include "game/skills/EnumToSkillConverter.h"
#include "game/skills/NewLevelUpScreenRegular.h"
#include "game/stage/Fireworks.h"
#include "game/stage/FlashTexts.h"
#include "game/stage/GameControl.h"
#include "game/stage/GameSettings.h"
#include "game/stage/RunReport.h"
#include "game/stage/SceneControl.h"
#include "game/stage/VictoryScreen.h"

using GamesparksData::PlayerData;

Routine GameControl::ShowLevelUpScreen() {
    co_await NextFrame();
    if (GameSettings::CurrentEvent || !EnumToSkillConverter::Instance || !ScreenControl::Instance ||
        Scenes::ActiveName() == "BenchmarkScene")
        co_return;
    bool isOnlyChoice = XpToLevelUp.size() == 1 && XpToLevelUp[0] == 0;
    if ((XpToLevelUp.size() < 2 && !isOnlyChoice) || !NewLevelUpScreenRegular::Instance) co_return;
    NewLevelUpScreenRegular::Open();
    if (isOnlyChoice) PlaceSkillPickup();
}

void GameControl::PlaceSkillPickup() {
    LevelToMatrix* grid = LevelToMatrix::Instance.Get();
    if (!grid || !skillPickup) return;
    Vector3 start = grid->StartPosition->Position(), end = grid->EndPosition->Position();
    Create(skillPickup, {(std::abs(start.x) + std::abs(end.x)) / 2, 0.5f, end.z - 3});
}

void GameControl::ManualCoinGather(float xpToGive, bool onlyCoins) {
    for (XP* piece : Scenes::FindAll<XP>()) piece->ManualCoinGather();
    for (CoinToCollect* coin : Scenes::FindAll<CoinToCollect>()) coin->Gather();
    if (!onlyCoins) AddXpToPlayer(xpToGive);
}

void GameControl::StartBossEffectsCoroutine() {
    StopRoutine(bossEffects);
    bossEffects = StartRoutine(CelebrateBoss());
}

Routine GameControl::CelebrateBoss() {
    while (!IsStageFinished()) co_await Seconds(0.2f);
    if (FlashTextControl::Instance) FlashTextControl::Instance->Activate();
    if (FireworksController::Instance) FireworksController::Instance->Activate();
}

// An event is paid when its run begins; the player sees it at once. Quests count it from then on,
// but neither hunts nor what the game's makers try: both cost nothing here.
void GameControl::PayBuyIn() {
    GamesparksData::EventBuyIn price = GameSettings::CurrentEvent->BuyIn;
    if (price.Amount <= 0) return;
    InGameEvents::EventStarted(GameSettings::CurrentEvent->ID);
    GamesparksManager::AskOnceReachable([price] {
        GamesparksCommonRequests::DebitCurrency(
            price.CurrencyType, price.Amount, "EVENT_PLAY",
            GamesparksData::UserData::CreditDebitCurrencyResponse);
    });
    if (price.CurrencyType == CurrencyType::Diamond) PlayerData.Diamonds -= price.Amount;
    if (price.CurrencyType == CurrencyType::Coins) PlayerData.Coins -= price.Amount;
    if (price.CurrencyType == CurrencyType::Energy) PlayerData.Energy -= price.Amount;
}

void GameControl::PrepareEventItem() {
    auto event = GamesparksData::EventParametersGS.find(GameSettings::CurrentEventID);
    if (!GameSettings::CurrentEvent || event == GamesparksData::EventParametersGS.end()) return;
    for (const GamesparksData::EventReward& reward : event->second.Rewards) {
        if (reward.RewardType != GenericRewardType::Item) continue;
        GamesparksManager::Instance.LogEventRequest("GENERATE_COMMON_CRATE_ITEM",
                                                    [stage = Ref(this)](const BackendReply& reply) {
                                                        if (stage)
                                                            stage->GenerateItemResponse(reply);
                                                    });
        return;
    }
}

void GameControl::GenerateItemResponse(const BackendReply& reply) {
    if (reply.HasErrors) return LogError("Error: ", reply.Errors.Write());
    ReadRecord(EventItemReward.emplace(), reply.ScriptData["RESPONSE"]);
}

void GameControl::AssignRewards() {
    if (VictoryScreen::IsOpen() && SceneControl::IsLastLevel()) GiveRewards(0);
}

void GameControl::AddReward(const std::string& image, const std::string& background, int value) {
    lootRewards.push_back({image, background, Text("x", value)});
}

void GameControl::PayChallenge() {
    GamesparksManager::AskOnceReachable([id = ChallengesPopup::PlayedID()] {
        GamesparksManager::Instance.LogEventRequest(
            GamesparksShortCodes::S_DAILY_CHALLENGE_WON, GamesparksShortCodes::E_CHALLENGE_ID, id,
            GamesparksData::UserData::DailyChallengeWonResponse);
    });
    lootRewards.clear();
    const GamesparksData::DailyChallengeReward& reward = ChallengesPopup::RewardToGive;
    if (reward.RewardType == GenericRewardType::Blueprint)
        PayBlueprints(reward.Amount);  // as many as its card has promised
    else
        PayReward({reward.RewardType, reward.Amount});
}

void GameControl::GiveRewards(int placement) {
    if (!IsSignedIn()) return;
    if (GameSettings::ChallengePlayed) return PayChallenge();
    if (!GameSettings::CurrentEvent) return;
    auto event = GamesparksData::EventParametersGS.find(GameSettings::CurrentEventID);
    if (event == GamesparksData::EventParametersGS.end()) return;
    lootRewards.clear();
    if (size_t(placement) >= event->second.Rewards.size()) return;
    PayReward(event->second.Rewards[size_t(placement)]);
}

void GameControl::PayBlueprints(int count) {
    std::shared_ptr<ScrollItem> scroll = ItemManager::RandomScroll();
    if (!scroll) return;
    scroll->Initialize(count);
    ItemManager::AddScrollToGamesparks(*scroll);
    AddReward(scroll->GetIcon().name, scroll->GetBackground().name, scroll->count);
}

void GameControl::PayReward(const GamesparksData::EventReward& reward) {
    ItemManager* items = ItemManager::Instance.Get();
    switch (reward.RewardType) {
        case GenericRewardType::Diamond:
            RunReport::Pay(CurrencyType::Diamond, reward.Amount, "EVENT_REWARD");
            AddReward("Gem", "ItemCommon", reward.Amount);
            break;
        case GenericRewardType::Ticket:
            RunReport::Pay(CurrencyType::Ticket, reward.Amount, "EVENT_REWARD");
            AddReward("Ticket", "ItemCommon", reward.Amount);
            break;
        case GenericRewardType::ReviveRune:
            RunReport::Pay(CurrencyType::ReviveRune, reward.Amount, "EVENT_REWARD");
            AddReward("Rune", "ItemCommon", reward.Amount);
            break;
        case GenericRewardType::Coin:
            CoinsCollected += reward.Amount;
            break;
        case GenericRewardType::Blueprint:
            PayBlueprints(Chance().Range(2, std::max(reward.Amount, 2) + 1));
            break;
        case GenericRewardType::Item:
            if (!EventItemReward || !items) break;
            if (std::shared_ptr<Item> item = ItemManager::ItemOf(*EventItemReward)) {
                items->AddItem(*item);
                AddReward(item->GetIcon().name, item->GetBackground().name, reward.Amount);
            }
            break;
        default:
            break;
    }
}
