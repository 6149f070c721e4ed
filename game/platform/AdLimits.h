// How many videos of a kind may still be watched today. The day begins with the first video; when
// it is over, the first look after a start of the program begins a new one.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

struct RemainingAds {
    int64_t FirstAdWatched = -1;  // by the backend's clock; -1: none yet
    int RemainingAdsToday = 0;
};

class AdLimit {
public:
    AdLimit(std::string fileName, int perDay) : _fileName(std::move(fileName)), perDay(perDay) {}

    int GetRemainingAds();  // -1 as long as nobody is signed in
    std::string Left();     // "1/2"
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
inline AdLimit EnergyAdLimit("RemainingAdsTodayForEnergy", 5);  // and the wheel within a level
inline AdLimit MaterialsAdLimit("RemainingAdsTodayForMaterials", 2);
inline AdLimit MenuSpinningWheelAdLimit("RemainingAdsTodayForMenuSpinningWheel", 2);
