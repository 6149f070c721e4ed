#include "game/platform/AdLimits.h"

#include <cmath>

#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/StartOver.h"
#include "game/backend/FileEncryptor.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"

DESCRIBE(RemainingAds, void, FirstAdWatched, RemainingAdsToday)

static const bool limitsStartOver = AtStartOver([] {
    for (AdLimit* limit : {&CoinShopAdLimit, &DiamondMenuAdLimit, &EnergyAdLimit, &MaterialsAdLimit,
                           &MenuSpinningWheelAdLimit})
        limit->StartOver();
});

int AdLimit::GetRemainingAds() {
    if (!Remaining && IsSignedIn()) {
        CreateLoadFile();
        CheckForReset();
    }
    return Remaining ? Remaining->RemainingAdsToday : -1;
}

std::string AdLimit::RemainingText() {
    return Text(std::max(GetRemainingAds(), 0), "/", perDay);
}

void AdLimit::CreateLoadFile() {
    Remaining = RemainingAds{-1, perDay};
    if (!FileEncryptor::FileExists(_fileName, true)) return Save();
    try {
        RemainingAds stored;
        if (ReadRecord(stored, Json::Parse(FileEncryptor::GetString(_fileName), _fileName)))
            Remaining = stored;
    } catch (const JsonError& error) {
        LogError(error.what());
        Save();
    }
}

void AdLimit::CheckForReset() {
    if (Remaining->FirstAdWatched == -1) return;
    constexpr double hour = 3600 * 1000;
    double hours = double(GamesparksData::ServerTime - Remaining->FirstAdWatched) / hour;
    if (std::nearbyint(std::abs(float(hours))) <= 24) return;
    FileEncryptor::DeleteFile(_fileName, true);
    CreateLoadFile();
}

void AdLimit::AdWatched() {
    if (GetRemainingAds() == -1) return;
    --Remaining->RemainingAdsToday;
    if (Remaining->FirstAdWatched == -1) Remaining->FirstAdWatched = GamesparksData::ServerTime;
    Save();
}

void AdLimit::Save() const {
    FileEncryptor::SetString(_fileName, WriteRecord(*Remaining).Write());
    FileEncryptor::Save(_fileName, true);
}
