#include "game/progression/quests/QuestRewards.h"

#include "game/backend/GamesparksCommonRequests.h"
#include "game/backend/GamesparksShortCodes.h"
#include "game/backend/Replies.h"
#include "game/economy/rewards/CoinAndDiamondScreen.h"
#include "game/economy/rewards/GenericRewardManager.h"
#include "game/economy/shop/ShopReplies.h"
#include "game/items/ItemManager.h"
#include "game/services/LocalizationController.h"

DESCRIBE(QuestReward, void, ID, Description, Amount)
DESCRIBE(QuestCoinReward, QuestReward)
DESCRIBE(QuestCrateGemReward, QuestReward)
DESCRIBE(QuestDiamondReward, QuestReward)
DESCRIBE(QuestEnergyReward, QuestReward)
DESCRIBE(QuestTestReward, QuestReward)
DESCRIBE(QuestTicketCoinReward, QuestReward)
DESCRIBE(QuestXpBlueprintReward, QuestReward)
DESCRIBE(QuestXpReward, QuestReward)

using Codes = GamesparksShortCodes;
using GamesparksData::UserData;

static void Credit(CurrencyType currency, int amount, const char* reason) {
    GamesparksCommonRequests::CreditCurrency(currency, amount, reason,
                                             UserData::CreditDebitCurrencyResponse);
}
static void CreditExperience(int amount) {
    GamesparksManager::Instance.LogEventRequest(Codes::S_DT_CREDIT_EXPERIENCE, Codes::E_AMOUNT,
                                                amount, UserData::CreditExperienceResponse);
}

static FlipRewards Card(GenericRewardType type, const char* name, int count) {
    return {GenericRewardManager::IconOf(type),
            {},
            LocalizationController::GetSingleText(name),
            Text("x", count)};
}
static void Show(std::vector<FlipRewards> cards) {
    if (cards.size() == 1) cards[0].ToUpper = true;  // the amount on a single card is in capitals
    if (CoinAndDiamondScreen::Instance) CoinAndDiamondScreen::Instance->Open(cards);
}

void QuestCoinReward::GiveReward() const {
    Credit(CurrencyType::Coins, Amount, "Quest Reward");
    Show({Card(GenericRewardType::Coin, "Shop_Gold", Amount)});
}
void QuestDiamondReward::GiveReward() const {
    Credit(CurrencyType::Diamond, Amount, "Quest Reward");
    Show({Card(GenericRewardType::Diamond, "Shop_Gems", Amount)});
}
void QuestEnergyReward::GiveReward() const {
    Credit(CurrencyType::Energy, Amount, "Quest Reward");
    Show({Card(GenericRewardType::Energy, "Shop_Energy", Amount)});
}
void QuestXpReward::GiveReward() const {
    CreditExperience(Amount);
    Show({Card(GenericRewardType::Experience, "Experience", Amount)});
}

void QuestCrateGemReward::GiveReward() const {
    GamesparksManager::Instance.LogEventRequest(Codes::S_DT_CREDIT_CRATE_KEY_ONLY,
                                                Codes::E_CRATE_TYPE, int(CrateType::Common),
                                                CreditKeyResponse);
    Credit(CurrencyType::Diamond, Amount, "DAILY_QUEST");
    Show({Card(GenericRewardType::CommonCrate, "Chest", 1),
          Card(GenericRewardType::Diamond, "Shop_Gems", Amount)});
}

void QuestTicketCoinReward::GiveReward() const {
    Credit(CurrencyType::Coins, Amount, "DAILY_QUEST");
    Credit(CurrencyType::Ticket, 1, "DAILY_QUEST");
    Show({Card(GenericRewardType::Coin, "Shop_Gold", Amount),
          Card(GenericRewardType::Ticket, "Ticket", 1)});
}

void QuestXpBlueprintReward::GiveReward() const {
    constexpr int blueprints = 5;
    GamesparksManager::Instance.LogEventRequest(
        Codes::S_GENERATE_SCROLL_AMOUNT, Codes::E_AMOUNT, blueprints,
        [experience = Amount](const BackendReply& reply) {
            if (IsError(reply, "")) return;
            auto record = Read<GamesparksData::ScrollItemGS>(ResponseOf(reply));
            auto scroll = std::dynamic_pointer_cast<ScrollItem>(ItemManager::CreateItem(record.ID));
            if (!scroll) return;
            scroll->count = record.Count;
            ItemManager::AddScrollToGamesparks(*scroll);
            CreditExperience(experience);  // last: the backend then marks the reward as granted
            Show({Card(GenericRewardType::Experience, "Experience", experience),
                  {scroll->GetIcon(), scroll->GetBackground(),
                   LocalizationController::GetSingleText("Equipment_Blueprints"),
                   Text("x", record.Count)}});
        });
}

void QuestTestReward::GiveReward() const {
    LogInfo("<color=green>Reward Given</color>");
}
