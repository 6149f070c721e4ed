// Limits how many videos of one kind can be watched per day. The day starts with the first video;
// once it is over, the count is reset the next time the game starts.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

struct RemainingAds {
    int64_t FirstAdWatched = -1;  // backend time; -1: none yet
    int RemainingAdsToday = 0;
};

class AdLimit {
public:
    AdLimit(std::string fileName, int perDay) : _fileName(std::move(fileName)), perDay(perDay) {}

    int GetRemainingAds();        // -1 until the player is signed in
    std::string RemainingText();  // "1/2"
    void AdWatched();
    void StartOver() { Remaining.reset(); }

private:
    void CreateLoadFile();
    void CheckForReset();
    void Save() const;

    std::string _fileName;
    int perDay;
    std::optional<RemainingAds> Remaining;
};

inline AdLimit CoinShopAdLimit("RemainingAdsTodayForCoins", 2);
inline AdLimit DiamondMenuAdLimit("RemainingAdsTodayForDiamonds", 2);
inline AdLimit EnergyAdLimit("RemainingAdsTodayForEnergy", 5);  // shared with the wheel in a stage
inline AdLimit MaterialsAdLimit("RemainingAdsTodayForMaterials", 2);
inline AdLimit MenuSpinningWheelAdLimit("RemainingAdsTodayForMenuSpinningWheel", 2);
