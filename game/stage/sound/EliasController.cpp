#include "game/stage/sound/EliasController.h"

#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/stage/BossHealthBar.h"
#include "game/stage/waves/WaveControl.h"

DESCRIBE(EliasSettings, void, PoolTag, ReguralTheme, WaveTheme, BossTheme)
DESCRIBE(EliasController, Component, SetLevel, AudioDatas, Enable, Disable, Play)
DESCRIBE(EliasSpecialThemePlay, Component, _eliasTheme)

void EliasController::OnCreate() {
    if (!Instance) Instance = this;
    _eliasPlayer = object->Get<MusicPlayer>();
}

void EliasController::OnFirstFrame() {
    Enable();
    object->KeepAcrossScenes();
}

void EliasController::Enable() {
    if (_eliasPlayer) _eliasPlayer->SetEnabled(true);
}

void EliasController::Disable() {
    if (_eliasPlayer) _eliasPlayer->SetEnabled(false);
}

void EliasController::PlayTheme(const std::string& themeName, int level) {
    SetLevel.theme = themeName;
    SetLevel.level = level;
    if (!_eliasPlayer) _eliasPlayer = object->Get<MusicPlayer>();
    if (!_eliasPlayer) return LogError("Not able to et elias player");
    _eliasPlayer->Queue(SetLevel);
    Enable();
}

void EliasController::Play() {
    if (!IsSignedIn() || !_eliasPlayer) return;
    auto settings =
        std::ranges::find(AudioDatas, GameSettings::ActivePoolTag, &EliasSettings::PoolTag);
    if (settings == AudioDatas.end()) return;
    _eliasSettings = *settings;
    SetLevel.theme = ThemeOfLevel();
    SetLevel.level = 1;
    _eliasPlayer->Queue(SetLevel);
}

void EliasController::SetIntensity(int level) {
    if (!_eliasPlayer || SetLevel.theme.empty() || SetLevel.level == level) return;
    SetLevel.level = level;
    _eliasPlayer->Queue(SetLevel);
}

const std::string& EliasController::ThemeOfLevel() const {
    if (WaveControl::Instance) return _eliasSettings.WaveTheme;
    bool isBossStage = BossHealthBar::Instance && BossHealthBar::Instance->BossStage;
    return isBossStage ? _eliasSettings.BossTheme : _eliasSettings.ReguralTheme;
}

void EliasSpecialThemePlay::OnFirstFrame() {
    if (EliasController::Instance) EliasController::Instance->PlayTheme(_eliasTheme, 1);
}
