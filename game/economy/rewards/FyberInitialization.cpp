#include "game/economy/rewards/FyberInitialization.h"

#include "engine/Describe.h"
#include "game/Enumerations.h"
#include "game/backend/ClientConfiguration.h"
#include "game/economy/rewards/FyberRewardListener.h"
#include "game/platform/RewardedAds.h"

DESCRIBE(FyberInitialization, Component)

using Ids = AdPlacementIds;

static constexpr Platform platform = Platform::Android;  // whose ads are shown

static const struct {
    std::string& id;
    const char *android, *ios;
} placements[] = {
    {Ids::CHEST_REWARD, "418201", "418301"},
    {Ids::ENERGY_REWARD, "418202", "418302"},
    {Ids::SPINNING_WHEEL, "418203", "418303"},
    {Ids::REVIVE_REWARD, "418204", "418304"},
    {Ids::MENU_SPINNING_WHEEL, "418205", "418305"},
    {Ids::DOUBLE_CHAPTER_REWARD, "418206", "418306"},
    {Ids::FREECOINS_REWARD, "418207", "418307"},
    {Ids::FREEGEMS_REWARD, "418208", "418308"},
    {Ids::FREEMATERIALS_REWARD, "418209", "418309"},
    {Ids::TEMPLEROOM_REWARD, "418210", "418310"},
    {Ids::REROLSKILL_REWARD, "418211", "418311"},
};

void FyberInitialization::OnFirstFrame() {
    constexpr bool isAndroid = platform == Platform::Android;
    for (auto& placement : placements) placement.id = isAndroid ? placement.android : placement.ios;
    RewardedVideoService* videos = RewardedVideoService::Instance;
    if (!videos) return;
    videos->SetConsent(true, "1YNN");
    const GameConfiguration& game = ClientConfiguration::ActiveGameConfiguration;
    videos->Start(isAndroid ? game.FyberAndroid : game.FyberIOS, &FyberRewardListener::Instance);
    for (auto& placement : placements) videos->Request(placement.id);
}
