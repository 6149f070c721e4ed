#include "game/stage/DeathScreen.h"

#include "engine/Describe.h"
#include "engine/canvas/Label.h"
#include "engine/sound/Sound.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/multiplayer/GameManagerForMultiplayer.h"
#include "game/platform/AnalyticsManager.h"
#include "game/services/ScreenControl.h"

DESCRIBE(DeathScreen, EndScreen, chapterProgress, OnDoubleRewardButtonClick)

void DeathScreen::OnCreate() {
    if (!Instance) Instance = this;
}

// Only the first result of a run counts. The hero and the cart, for instance, may fall together.
void DeathScreen::Open() {
    if (ScreenControl::DefeatOrVictory) return;
    ScreenControl::Instance->ShowScreen("DeathScreen");
    Instance->InitializeScreen();
}

void DeathScreen::InitializeScreen() {
    if (!GameSettings::IsSinglePlayer()) {
        GameManagerForMultiplayer::LeaveRoom();
        GameSettings::GameState = GameState::SinglePlayer;
    }
    Sound::Play("DefeatScreen");
    EndScreenInstance = this;
    EndScreen::InitializeScreen();
    if (StageReached().empty()) StageText->object->Parent()->SetActive(false);
    if (GameSettings::CurrentEvent) chapterProgress->SetActive(false);
    GameSettings::SegmentInformation = SegmentInformation::Lose;
    CountPlayedRun();
    AnalyticsManager::LogEvent("battle_chapter_fail", "fail_reason", "death");
    AnalyticsManager::LogEvent("battle_room_fail", "battle_fail_reason", "death");
}

int DeathScreen::GetEloRating() const {
    return IsSignedIn() ? GamesparksData::GameSettingsGS.EloRatingDecrease : 0;
}
