#include "game/modes/BossHuntInitializer.h"

#include <algorithm>

#include "engine/Content.h"
#include "engine/Scenes.h"
#include "engine/StartOver.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/Replies.h"
#include "game/services/InGameEvents.h"
#include "game/services/LocalizationController.h"
#include "game/services/PopupManager.h"
#include "game/stage/SceneControl.h"

DESCRIBE(BossHuntInitializer, Component, _bossHuntSceneConfigurations)
STARTS_OVER(BossHuntInitializer, SceneToLoad)

using GamesparksData::PlayerData;

void BossHuntInitializer::CheckContent(ContentReport& report) const {
    report.Check(!_bossHuntSceneConfigurations.empty(),
                 "_bossHuntSceneConfigurations needs at least one room");
    for (const std::string& room : _bossHuntSceneConfigurations)
        report.Check(Content::FindFile("scenes", room), "there is no room " + room);
}

void BossHuntInitializer::OnCreate() {
    if (!Instance) Instance = this;
}

void BossHuntInitializer::InitializeBossHunt() {
    if (!IsSignedIn() || !Instance) return;
    const auto& rooms = Instance->_bossHuntSceneConfigurations;
    int played = std::clamp(PlayerData.BossHuntData.PlayCount, 0, int(rooms.size()) - 1);
    SceneToLoad = rooms[size_t(played)];
}

// The boss hits harder than the enemies of the chapter that the player has reached: in a hunt, the
// hero gets only one skill, but is well equipped. The hunt unlocks in the desert; players who are
// past it need half the time to win, so the boss hits them harder still.
static int EnemyDamage() {
    constexpr int desert = 3;
    auto chapter = GamesparksData::ChapterDataGS.find(PlayerData.MapProgress.Chapter);
    if (chapter == GamesparksData::ChapterDataGS.end()) return 100;
    return chapter->second.EnemyDamage * (chapter->first <= desert ? 3 : 5) / 2;
}

void BossHuntInitializer::PrepareRun(const GamesparksData::EventParameters& event) {
    GameSettings::ResetRunSettings();
    GameSettings::HasPlayedGame = true;
    auto hunt = std::make_shared<GamesparksData::EventParameters>(event);
    hunt->Name = LocalizationController::GetSingleText("Home_Hunt");  // as on its button
    GameSettings::CurrentEvent = hunt;
    GameSettings::CurrentEventID = event.ID;
    if (!SceneControl::Instance || event.Levels.empty()) return;
    GamesparksData::LevelData level = event.Levels.front();
    level.LevelName = SceneToLoad;
    SceneControl::Instance->PrepareRun({.levels = {level},
                                        .frame = event.LevelFrameConfig,
                                        .poolTag = event.Pool,
                                        .levelUps = event.CharacterLevelUpParametersID,
                                        .enemyDamage = EnemyDamage()});
}

static void UpdateBossHunt(const Json& data) {
    PlayerData.BossHuntData = Read<GamesparksData::BossHuntData>(data);
    InGameEvents::BossHuntChanged();
}

void BossHuntInitializer::BossHuntPlayResponse(const BackendReply& reply) {
    if (IsError(reply, "<color=red>Boss Hunt Play Response", LogLevel::Info)) {
        if (reply.Errors["ERROR"].Text() != "INSUFFICIENT CURRENCY" || !PopupManager::Instance)
            return;
        PopupManager::Instance->HidePopup("Fade");
        PopupManager::Instance->ShowPopup("EnergyPopup");
        return;
    }
    constexpr int BossHunt = 6;  // its event ID
    PlayerData.Energy = GetRequired(ResponseOf(reply), "ENERGY").Int();
    UpdateBossHunt(GetRequired(ResponseOf(reply), "BOSSHUNT"));
    PrepareRun(GamesparksData::EventParametersGS.at(BossHunt));
    Scenes::Load(SceneToLoad);
}

void BossHuntInitializer::BossHuntResetResponse(const BackendReply& reply) {
    if (!IsError(reply, "Boss Hunt Reset Response: ")) UpdateBossHunt(ResponseOf(reply));
}
