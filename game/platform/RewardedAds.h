// Videos that the player may watch for a reward. Whoever offers one calls Show; what follows the
// video is told in economy/rewards, by FyberRewardListener and FyberRewardManager.
#pragma once

#include <string>

class AdLimit;

// By which the ad service knows the places that offer a video.
struct AdPlacementIds {
    static inline std::string CHEST_REWARD, ENERGY_REWARD, SPINNING_WHEEL, REVIVE_REWARD,
        MENU_SPINNING_WHEEL, DOUBLE_CHAPTER_REWARD, FREECOINS_REWARD, FREEGEMS_REWARD,
        FREEMATERIALS_REWARD, TEMPLEROOM_REWARD, REROLSKILL_REWARD;
};

struct RewardedAds {
    static inline bool IsWatching = false;  // until the listener hears that it has ended

    static bool IsAvailable(const std::string& placement);
    static bool Show(const std::string& placement);                  // or tells that there is none
    static bool Show(const std::string& placement, AdLimit& limit);  // only while some are left
    static void TellThatThereIsNone();
};
