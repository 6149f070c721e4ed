// Videos that the player can watch for a reward. Code that offers one calls Show;
// FyberRewardListener and FyberRewardManager in economy/rewards handle what follows.
#pragma once

#include <string>

class AdLimit;

// The ad service's IDs for the places that offer a video.
struct AdPlacementIds {
    static inline std::string CHEST_REWARD, ENERGY_REWARD, SPINNING_WHEEL, REVIVE_REWARD,
        MENU_SPINNING_WHEEL, DOUBLE_CHAPTER_REWARD, FREECOINS_REWARD, FREEGEMS_REWARD,
        FREEMATERIALS_REWARD, TEMPLEROOM_REWARD, REROLSKILL_REWARD;
};

struct RewardedAds {
    static inline bool IsWatching = false;  // true while a video is on

    static bool IsAvailable(const std::string& placement);
    static bool Show(const std::string& placement);                  // or says that there is none
    static bool Show(const std::string& placement, AdLimit& limit);  // only while some are left
    static void ShowNoVideoMessage();
};
