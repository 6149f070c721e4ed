// Settings of the current and the next run. Menus write them before a run starts; a value stays
// until it is overwritten.
#pragma once

#include <memory>
#include <string>

#include "engine/Math.h"
#include "game/Enumerations.h"
#include "game/backend/records/Offers.h"
#include "game/services/HeldSwitch.h"

struct CharacterInfoData;

class GameSettings {
public:
    // The run
    static inline ::GameState GameState = ::GameState::SinglePlayer;
    static inline int ChapterToPlayID = 2;
    // The event or boss hunt being played; null in chapters and challenges.
    static inline std::shared_ptr<const GamesparksData::EventParameters> CurrentEvent;
    static inline int CurrentEventID = -1;
    static inline std::string ActivePoolTag = "JUNGLE";  // the chapter's world
    static inline int FrameConfigurationID = -1;
    static inline int CharacterLevelUpParametersID = -1;
    static inline bool SkipCalculatingProgress = false;
    static inline bool SaveProgressEnabled = false;  // an interrupted run can be resumed
    static inline bool UseDefaultPlayer = true;      // levels spawn the hero themselves
    static inline bool ChallengePlayed = false;
    // Set when a challenge is entered, and granted for winning its run.
    static inline GamesparksData::DailyChallengeReward RewardToGive;
    static inline bool ActivateTalents = true;
    static inline bool GameRestarted = false;
    static inline std::shared_ptr<const CharacterInfoData> SelectedCharacterInfo;  // the hero

    // Graphics
    static inline int Fps = 60;
    static inline GraphicsQuality SelectedGraphicsQuality = GraphicsQuality::Ultra;
    static inline bool FpsCounterOn = true;
    static inline bool isColorAdjustmentsEnabled = true;
    static inline bool isLiftGammaGainEnabled = true;
    static inline bool isShadowsMidtonesEnabled = true;
    static inline bool isVignetteEnabled = true;
    static inline bool isBloomEnabled = false;
    static inline int AntialiasingQuality = 1;  // samples per pixel: 1, 2, 4 or 8

    // Within a run
    static inline int NumberOfMultishootBullets = 0;
    static inline bool CrateOnFinalLevel = false;  // exits wait until the crate is destroyed
    static inline bool ReviveAdWatched = false;
    static inline ::SegmentInformation SegmentInformation = ::SegmentInformation::Lose;

    // Menu and map
    static inline bool HasPlayedGame = false;
    static inline bool HasUnlockedNextSegment = false;
    static inline bool HasUnlockedNextSpinningWheel = false;
    static inline bool DisableFadeInMenuOnGameStart = true;
    static inline bool AutoCameraMoveOnPlanetMap = false;
    static inline bool FromPlanetMapToMenuScene = false;
    static inline int PrevChapterOrderNumber = -1;
    static inline HeldSwitch DisableMapDragAndTap;
    static inline Vector3 SelectedStagePos;  // map position of the chapter to play
    static inline bool ActivateTopBarSpinnerChalengeButton = false;
    static inline bool SomePlayerAlreadyEnterRoom = false;

    static bool IsSinglePlayer() { return GameState == ::GameState::SinglePlayer; }

    // Sets up a single-player run with all talents active, and clears the event.
    static void ResetRunSettings();
};
