// Videos that the player may watch for a reward. Nobody plays any yet, so that no screen offers
// one.
#pragma once

struct AdPlacementIds {
    static constexpr const char* ENERGY_REWARD = "ENERGY_REWARD";
    static constexpr const char* FREEGEMS_REWARD = "FREEGEMS_REWARD";
    static constexpr const char* FREEMATERIALS_REWARD = "FREEMATERIALS_REWARD";
    static constexpr const char* REVIVE_REWARD = "REVIVE_REWARD";
    static constexpr const char* REROLSKILL_REWARD = "REROLSKILL_REWARD";
    static constexpr const char* DOUBLE_CHAPTER_REWARD = "DOUBLE_CHAPTER_REWARD";
    static constexpr const char* TEMPLEROOM_REWARD = "TEMPLEROOM_REWARD";
};

struct RewardedAds {
    static bool IsAvailable(const char* /*placement*/) { return false; }
    static void Show(const char* /*placement*/) {}
};
