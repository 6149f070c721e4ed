#include "game/economy/rewards/GenericRewardManager.h"

#include "engine/Content.h"
#include "engine/Log.h"
#include "engine/sound/Sound.h"
#include "game/backend/GamesparksCommonRequests.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/GamesparksShortCodes.h"
#include "game/combat/Player.h"
#include "game/economy/shop/ShopReplies.h"
#include "game/services/ParticleManager.h"
#include "game/skills/SkillControl.h"

DESCRIBE(GenericRewardData, void, GenericRewardType, Icon)
DESCRIBE(GenericRewardManager, Component, GenericRewards)

using GamesparksData::UserData;

void GenericRewardManager::OnCreate() {
    if (!Instance) Instance = this;
}

void GenericRewardManager::CheckContent(ContentReport& report) const {
    for (int kind = 0; !NameOf(GenericRewardType(kind)).empty(); ++kind)
        report.Check(std::ranges::count(GenericRewards, GenericRewardType(kind),
                                        &GenericRewardData::GenericRewardType) == 1,
                     Text("needs one icon for ", NameOf(GenericRewardType(kind))));
}

SpriteName GenericRewardManager::IconOf(GenericRewardType type) {
    if (!Instance) return {};
    auto& rewards = Instance->GenericRewards;
    auto found = std::ranges::find(rewards, type, &GenericRewardData::GenericRewardType);
    return found == rewards.end() ? SpriteName() : found->Icon;
}

static void CreditKey(CrateType crate) {
    GamesparksManager::Instance.LogEventRequest(GamesparksShortCodes::S_DT_CREDIT_CRATE_KEY,
                                                GamesparksShortCodes::E_CRATE_TYPE, int(crate),
                                                CreditKeyResponse);
}

void GenericRewardManager::GiveReward(GenericRewardType rewardType, int amount,
                                      const std::string& creditReason) {
    auto credit = [&](CurrencyType currency) {
        GamesparksCommonRequests::CreditCurrency(currency, amount, creditReason,
                                                 UserData::CreditDebitCurrencyResponse);
    };
    if (NameOf(rewardType).empty())
        return LogError("Invalid enumeration: ", int(rewardType),
                        ". This method gives currency reward. Use different method");
    switch (rewardType) {
        case GenericRewardType::Diamond:
            return credit(CurrencyType::Diamond);
        case GenericRewardType::Coin:
            return credit(CurrencyType::Coins);
        case GenericRewardType::Energy:
            return credit(CurrencyType::Energy);
        case GenericRewardType::CommonChestKey:
            return CreditKey(CrateType::Common);
        case GenericRewardType::EpicCrateKey:
            return CreditKey(CrateType::Epic);
        default:
            return;
    }
}

void GenericRewardManager::GiveReward(GenericRewardType rewardType, Skills skillType,
                                      PlayerBehavior& target) {
    if (rewardType != GenericRewardType::Skill && rewardType != GenericRewardType::AngelSkill) {
        std::string name(NameOf(rewardType));
        return LogError("Invalid enumeration: ", name.empty() ? Text(int(rewardType)) : name,
                        ". This method gives skill reward. Use different method");
    }
    target.SkillControl->AddSkill(skillType);
    if (skillType == Skills::Heal) return;  // has an effect of its own
    Sound::Play("LevelUp");
    if (Player::Instance) ParticleManager::ShowOn("LevelUp", *Player::Instance->object, 3, 0.1f);
}
