// What the present and the next run are played with. Menus write it before a run starts; a value
// stays until somebody overwrites it.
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
    // The event or challenge being played; none in a chapter's run.
    static inline std::shared_ptr<const GamesparksData::EventParameters> CurrentEvent;
    static inline int CurrentEventID = -1;
    static inline std::string ActivePoolTag = "JUNGLE";  // of the chapter's world
    static inline int FrameConfigurationID = -1;
    static inline int CharacterLevelUpParametersID = -1;
    static inline bool SkipCalculatingProgress = false;
    static inline bool SaveProgressEnabled = false;  // whoever's game ends goes on in his room
    static inline bool UseDefaultPlayer = true;      // levels create the hero themselves
    static inline bool ChallengePlayed = false;
    // Of the challenge entered last. Whoever wins its run gets it.
    static inline GamesparksData::DailyChallengeReward RewardToGive;
    static inline bool ActivateTalents = true;
    static inline bool GameRestarted = false;
    static inline std::shared_ptr<const CharacterInfoData> SelectedCharacterInfo;  // the hero

    // Picture
    static inline int Fps = 60;
    static inline GraphicsQuality SelectedGraphicsQuality = GraphicsQuality::Ultra;
    static inline bool FpsCounterOn = true;
    static inline bool isColorAdjustmentsEnabled = true;
    static inline bool isLiftGammaGainEnabled = true;
    static inline bool isShadowsMidtonesEnabled = true;
    static inline bool isVignetteEnabled = true;
    static inline bool isBloomEnabled = false;
    static inline int AntialiasingQuality = 1;  // samples of a pixel: 1, 2, 4 or 8

    // Within a run
    static inline int NumberOfMultishootBullets = 0;
    static inline bool CrateOnFinalLevel = false;  // exits wait for the crate's end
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
    static inline Vector3 SelectedStagePos;  // where the chapter to play stands on the map
    static inline bool ActivateTopBarSpinnerChalengeButton = false;
    static inline bool SomePlayerAlreadyEnterRoom = false;

    static bool IsSinglePlayer() { return GameState == ::GameState::SinglePlayer; }

    // Alone, with all that the hero has learned. What an event had set is gone.
    static void ChooseRunWithoutEvent();
};
