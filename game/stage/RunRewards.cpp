#include "engine/Crypto.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/Scenes.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksCommonRequests.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/GamesparksShortCodes.h"
#include "game/backend/Replies.h"
#include "game/economy/pickups/CoinToCollect.h"
#include "game/economy/pickups/XP.h"
#include "game/items/ItemManager.h"
#include "game/services/InGameEvents.h"
#include "game/services/ScreenControl.h"
#include "game/skills/EnumToSkillConverter.h"
#include "game/skills/NewLevelUpScreenRegular.h"
#include "game/stage/Chapters.h"
#include "game/stage/Fireworks.h"
#include "game/stage/FlashTexts.h"
#include "game/stage/GameControl.h"
#include "game/stage/LevelToMatrix.h"
#include "game/stage/ResourcesManager.h"
#include "game/stage/RunReport.h"
#include "game/stage/SceneControl.h"

using GamesparksData::PlayerData;

Routine GameControl::ShowLevelUpScreen() {
    co_await NextFrame();
    if (GameSettings::CurrentEvent || !EnumToSkillConverter::Instance || !ScreenControl::Instance ||
        Scenes::ActiveName() == "BenchmarkScene")
        co_return;
    bool isOnlyLevelUp = XpToLevelUp.size() == 1 && XpToLevelUp[0] == 0;
    if ((XpToLevelUp.size() < 2 && !isOnlyLevelUp) || !NewLevelUpScreenRegular::Instance) co_return;
    NewLevelUpScreenRegular::Open();
    if (isOnlyLevelUp) PlaceSkillPickup();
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

// Charges the event's price when its run begins, and deducts it from the balance shown without
// waiting for the backend. Events that cost nothing here, such as hunts and developers' trials,
// don't count towards quests.
void GameControl::PayBuyIn() {
    GamesparksData::EventBuyIn price = GameSettings::CurrentEvent->BuyIn;
    if (price.Amount <= 0) return;
    InGameEvents::EventStarted(GameSettings::CurrentEvent->ID);
    GamesparksManager::RunWhenOnline([price] {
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
        GamesparksManager::Instance.LogEventRequest(
            "GENERATE_COMMON_CRATE_ITEM", IfAlive(this, &GameControl::GenerateItemResponse));
        return;
    }
}

void GameControl::GenerateItemResponse(const BackendReply& reply) {
    if (reply.HasErrors) return LogError("Error: ", reply.Errors.Write());
    EventItemReward = std::make_shared<GamesparksData::InventoryItem>();
    ReadRecord(*EventItemReward, reply.ScriptData["RESPONSE"]);
}

// ---- Prizes ----

using Prize = GameControl::Prize;

static void AddCurrency(Prize& prize, CurrencyType currency, int amount, const char* image) {
    prize.payments[NewID()] = RunReport::Prize(currency, amount, "EVENT_REWARD");
    prize.shown.push_back({image, "ItemCommon", Text("x", amount)});
}

// Adds that many blueprints, all of the same random kind.
static void AddBlueprints(Prize& prize, int count) {
    std::shared_ptr<ScrollItem> scroll = ItemManager::RandomScroll();
    if (!scroll) return;
    scroll->Initialize(count);
    prize.payments[NewID()] = RunReport::Prize(*scroll);
    prize.shown.push_back(
        {scroll->GetIcon().name, scroll->GetBackground().name, Text("x", scroll->count)});
}

void GameControl::AddReward(Prize& prize, const GamesparksData::EventReward& reward) const {
    switch (reward.RewardType) {
        case GenericRewardType::Diamond:
            return AddCurrency(prize, CurrencyType::Diamond, reward.Amount, "Gem");
        case GenericRewardType::Ticket:
            return AddCurrency(prize, CurrencyType::Ticket, reward.Amount, "Ticket");
        case GenericRewardType::ReviveRune:
            return AddCurrency(prize, CurrencyType::ReviveRune, reward.Amount, "Rune");
        case GenericRewardType::Coin:
            prize.coins += reward.Amount;
            return;
        case GenericRewardType::Blueprint:
            return AddBlueprints(prize, Chance().Range(2, std::max(reward.Amount, 2) + 1));
        case GenericRewardType::Item:
            if (EventItemReward) prize.item = ItemManager::ItemFromRecord(*EventItemReward);
            if (prize.item)
                prize.shown.push_back({prize.item->GetIcon().name, prize.item->GetBackground().name,
                                       Text("x", reward.Amount)});
            return;
        default:
            return;
    }
}

int GameControl::FinalPlace(bool isWon) const {
    return isWon && SceneControl::IsLastLevel() ? 0 : -1;
}

Prize GameControl::PrizeFor(int place) const {
    Prize prize;
    if (!IsSignedIn() || place < 0) return prize;
    if (GameSettings::ChallengePlayed) {
        const GamesparksData::DailyChallengeReward& reward = GameSettings::RewardToGive;
        prize.payments[NewID()] = RunReport::ChallengePrize(CurrentChallengeID());
        if (reward.RewardType == GenericRewardType::Blueprint)
            AddBlueprints(prize, reward.Amount);  // exactly as many as the challenge's card says
        else
            AddReward(prize, {reward.RewardType, reward.Amount});
        return prize;
    }
    auto event = GamesparksData::EventParametersGS.find(GameSettings::CurrentEventID);
    bool hasPrizes = GameSettings::CurrentEvent && event != GamesparksData::EventParametersGS.end();
    if (hasPrizes && size_t(place) < event->second.Rewards.size())
        AddReward(prize, event->second.Rewards[size_t(place)]);
    return prize;
}
