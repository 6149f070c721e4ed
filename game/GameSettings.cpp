#include "game/GameSettings.h"

#include "engine/StartOver.h"

STARTS_OVER(GameSettings, GameState, ChapterToPlayID, CurrentEvent, CurrentEventID, ActivePoolTag,
            FrameConfigurationID, CharacterLevelUpParametersID, SkipCalculatingProgress,
            SaveProgressEnabled, UseDefaultPlayer, ChallengePlayed, RewardToGive, ActivateTalents,
            GameRestarted, SelectedCharacterInfo, Fps, SelectedGraphicsQuality, FpsCounterOn,
            isColorAdjustmentsEnabled, isLiftGammaGainEnabled, isShadowsMidtonesEnabled,
            isVignetteEnabled, isBloomEnabled, AntialiasingQuality, NumberOfMultishootBullets,
            CrateOnFinalLevel, ReviveAdWatched, SegmentInformation, HasPlayedGame,
            HasUnlockedNextSegment, HasUnlockedNextSpinningWheel, DisableFadeInMenuOnGameStart,
            AutoCameraMoveOnPlanetMap, FromPlanetMapToMenuScene, PrevChapterOrderNumber,
            DisableMapDragAndTap, SelectedStagePos, ActivateTopBarSpinnerChalengeButton,
            SomePlayerAlreadyEnterRoom)

void GameSettings::ResetRunSettings() {
    ActivateTalents = true;
    CurrentEvent = nullptr;
    CurrentEventID = -1;
    GameState = ::GameState::SinglePlayer;
}
