#include "game/economy/pickups/CoinsPerLevelControl.h"

#include "engine/StartOver.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/services/InTutorial.h"
#include "game/stage/RunLuck.h"
#include "game/stage/SceneControl.h"
#include "game/stage/TutorialRun.h"

STARTS_OVER(CoinsPerLevelControl, _coinsForThisSegment, _totalCoinsGiven)

static bool HasBackendData() {
    return IsSignedIn();
}

// Returns the extra coins compared with the second chapter. The first one has fewer.
static int ChapterBonus() {
    if (GameSettings::ChallengePlayed) return 0;
    auto& chapters = GamesparksData::ChapterDataGS;
    auto earlierChapters = std::count_if(chapters.begin(), chapters.end(), [](const auto& chapter) {
        return chapter.first < GameSettings::ChapterToPlayID;
    });
    return (int(earlierChapters) - 1) * GamesparksData::MapData::CoinIncreasePerChapter;
}

// Challenges have fewer levels than a chapter and are worth proportionally less.
static int ScaleToLevelCount(int coins) {
    constexpr int levelsInFullChapter = 10;
    return coins * std::min(SceneControl::LevelCount(), levelsInFullChapter) / levelsInFullChapter;
}

void CoinsPerLevelControl::CalculateCoinsForThisSegment() {
    _totalCoinsGiven = _coinsForThisSegment = 0;
    if (!HasBackendData()) {
        if (IsInTutorial()) _coinsForThisSegment = 100;
        return;
    }
    int base = 0;
    if (GameSettings::CurrentEvent)
        base = GameSettings::CurrentEvent->CoinsForThisEvent;
    else if (GameSettings::IsSinglePlayer())
        base = ScaleToLevelCount(GamesparksData::MapData::BaseCoinPerChapter + ChapterBonus());
    else
        return;
    RunRandom draw("Coins", 0);  // 0: before the first room
    _coinsForThisSegment = base + RoundToInt(Chance().Range(-2.0f, 2.0f));
}

int CoinsPerLevelControl::PeekCoinsForThisLevel() {
    if (SceneControl::IsInBonusRoom()) return 0;  // its crates hold the coins
    int levelsLeft = 0;                           // including the current one
    if (TutorialRun* tutorial = TutorialRun::Present.Get())
        levelsLeft = tutorial->RoomCount() - tutorial->ActiveScene + 1;
    else if (HasBackendData())
        levelsLeft = SceneControl::LevelCount() - SceneControl::CurrentScene + 1;
    return levelsLeft < 1 ? 0 : (_coinsForThisSegment - _totalCoinsGiven) / levelsLeft;
}

int CoinsPerLevelControl::GetCoinsForThisLevel() {
    int share = PeekCoinsForThisLevel();
    _totalCoinsGiven += share;
    return share;
}

int CoinsPerLevelControl::GetCoinsForThisSegment() {
    if (!HasBackendData() || !GameSettings::IsSinglePlayer() || GameSettings::CurrentEvent)
        return 0;
    return GamesparksData::MainSpinningWheel::BaseCoinsPerSegment + ChapterBonus();
}
