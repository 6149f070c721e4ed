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

// What the chapter adds to a first chapter's coins.
static int ChapterBonus() {
    if (GameSettings::ChallengePlayed) return 0;
    auto& chapters = GamesparksData::ChapterDataGS;
    auto before = std::count_if(chapters.begin(), chapters.end(), [](const auto& chapter) {
        return chapter.first < GameSettings::ChapterToPlayID;
    });
    return (int(before) - 1) * GamesparksData::MapData::CoinIncreasePerChapter;
}

// A challenge is only worth as much of a chapter as it has levels.
static int PartOfChapter(int coins) {
    constexpr int levelsWorthAll = 10;
    return coins * std::min(SceneControl::LevelCount(), levelsWorthAll) / levelsWorthAll;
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
        base = PartOfChapter(GamesparksData::MapData::BaseCoinPerChapter + ChapterBonus());
    else
        return;
    RunDraw draw("Coins", 0);  // the first room is not counted yet
    _coinsForThisSegment = base + RoundToInt(Chance().Range(-2.0f, 2.0f));
}

int CoinsPerLevelControl::ShareOfThisLevel() {
    if (SceneControl::IsInBonusRoom()) return 0;  // its crates pay
    int levelsLeft = 0;                           // with the present one
    if (TutorialRun* tutorial = TutorialRun::Present.Get())
        levelsLeft = tutorial->RoomCount() - tutorial->ActiveScene + 1;
    else if (HasBackendData())
        levelsLeft = SceneControl::LevelCount() - SceneControl::CurrentScene + 1;
    return levelsLeft < 1 ? 0 : (_coinsForThisSegment - _totalCoinsGiven) / levelsLeft;
}

int CoinsPerLevelControl::GetCoinsForThisLevel() {
    int share = ShareOfThisLevel();
    _totalCoinsGiven += share;
    return share;
}

int CoinsPerLevelControl::GetCoinsForThisSegment() {
    if (!HasBackendData() || !GameSettings::IsSinglePlayer() || GameSettings::CurrentEvent)
        return 0;
    return GamesparksData::MainSpinningWheel::BaseCoinsPerSegment + ChapterBonus();
}
