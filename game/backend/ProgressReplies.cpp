// Answers about runs, experience, talents and what is played once a day.
#include "engine/Scenes.h"
#include "game/GameSettings.h"
#include "game/backend/ReplayChoice.h"
#include "game/backend/Replies.h"
#include "game/equipment/EquipmentScreen.h"
#include "game/modes/BossHuntInitializer.h"
#include "game/progression/NewTalentScreenControl.h"
#include "game/services/InGameEvents.h"
#include "game/services/PopupManager.h"
#include "game/services/UINotification.h"
#include "game/skills/TalentManager.h"
#include "game/stage/DeathScreen.h"
#include "game/stage/VictoryScreen.h"

namespace GamesparksData {

void UserData::EndGameUpdateResponse(const BackendReply& reply) {
    if (IsError(reply, "End Game Update Response: ", LogLevel::Info)) return;
    int newestBefore = PlayerData.MapProgress.Chapter;
    Replace(ResponseOf(reply), Need(reply.ScriptData, "CURRENCIES"));
    TakeNewItems();
    if (VictoryScreen::Instance) VictoryScreen::Instance->FillBar();
    if (DeathScreen::Instance) DeathScreen::Instance->FillBar();
    // Whoever has opened the next chapter plays it next, and flies there from the run's result.
    if (PlayerData.MapProgress.Chapter != GameSettings::ChapterToPlayID + 1) return;
    GameSettings::ChapterToPlayID = PlayerData.MapProgress.Chapter;
    GameSettings::AutoCameraMoveOnPlanetMap =
        VictoryScreen::Instance && PlayerData.MapProgress.Chapter > newestBefore;
    ReplayChoice::Forget();
}

void UserData::CreditExperienceResponse(const BackendReply& reply) {
    if (IsError(reply, "<color=red>CreditExperienceResponse: ", LogLevel::Info)) return;
    PlayerData.Level = Need(ResponseOf(reply), "Level").Int();
    PlayerData.CurrentXP = Need(ResponseOf(reply), "CurrentXP").Int();
}

void UserData::AcquiredTalentChangeResponse(const BackendReply& reply) {
    if (IsError(reply, "AcquiredTalentChangeResponse: ")) return;
    PlayerData.Coins = Need(ResponseOf(reply), "Coins").Int();
    PlayerData.AcquiredTalents =
        ReadList<::GamesparksData::AcquiredTalents>(Need(ResponseOf(reply), "AcquiredTalents"));
    UINotification::RefreshAll();
    if (EquipmentScreen::Instance) EquipmentScreen::Instance->UpdatePlayerParametersStats();
    if (NewTalentScreenControl::Instance) NewTalentScreenControl::Instance->UpdateLevelText();
    InGameEvents::TalentUpgraded(TalentManager::Instance().LastAddedTalent);
}

static void TakeBossHunt(const Json& data) {
    PlayerData.BossHuntData = Read<BossHuntData>(data);
    InGameEvents::BossHuntChanged();
}

void UserData::BossHuntPlayResponse(const BackendReply& reply) {
    if (IsError(reply, "<color=red>Boss Hunt Play Response", LogLevel::Info)) {
        if (reply.Errors["ERROR"].Text() != "INSUFFICIENT CURRENCY" || !PopupManager::Instance)
            return;
        PopupManager::Instance->HidePopup("Fade");
        PopupManager::Instance->ShowPopup("EnergyPopup");
        return;
    }
    constexpr int BossHunt = 6;  // among the events
    PlayerData.Energy = Need(ResponseOf(reply), "ENERGY").Int();
    TakeBossHunt(Need(ResponseOf(reply), "BOSSHUNT"));
    BossHuntInitializer::PrepareRun(EventParametersGS.at(BossHunt));
    Scenes::Load(BossHuntInitializer::SceneToLoad);
}

void UserData::BossHuntResetResponse(const BackendReply& reply) {
    if (!IsError(reply, "Boss Hunt Reset Response: ")) TakeBossHunt(ResponseOf(reply));
}

void UserData::DailyChallengeWonResponse(const BackendReply& reply) {
    if (IsError(reply, "Daily challenge won response error: ")) return;
    PlayerData.DailyChallengeVictoryStatus.clear();
    for (const Json& challenge : ResponseOf(reply).Items())
        PlayerData.DailyChallengeVictoryStatus.push_back(challenge.Int());
}

void UserData::UnlockAllChaptersResponse(const BackendReply& reply) {
    if (IsError(reply, "Unlock all chapters response: ")) return;
    PlayerData.LevelProgress = ReadList<TopStageProgress>(ResponseOf(reply));
}

}  // namespace GamesparksData
