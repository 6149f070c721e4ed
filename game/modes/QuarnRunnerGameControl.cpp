#include "game/modes/QuarnRunnerGameControl.h"

#include "engine/Describe.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/rendering/Figure.h"
#include "engine/sound/Sound.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/HealthBarFlashControl.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/stage/FlashTexts.h"
#include "game/stage/StagePause.h"

DESCRIBE(QuarnRunnerGameControl, GameControl)
DESCRIBE(RunnerLane, Component, pitch)
DESCRIBE(GantletHPBar, Component, _gantletHpSliderBar, _playerName, flash)

void QuarnRunnerGameControl::OnFirstFrame() {
    GameControl::OnFirstFrame();
    StartRoutine(Begin());
}

Routine QuarnRunnerGameControl::Begin() {
    co_await NextFrame();  // let items, talents and power-ups change health and lives first
    if (IsSignedIn()) GamesparksData::PlayerData.RemainingRevives = 0;
    if (Player::Instance) {
        PlayerParameters& stats = *Player::Instance->Stats();
        stats.MaxHealth = stats.CurrentHP = Health;
    }
    co_await StageSeconds(1);
    if (FightCountdownScreen::Instance) FightCountdownScreen::Instance->StartCountdown(0);
}

void RunnerLane::OnFrame() {
    if (!Player::Instance) return;
    if (!isReached && Player::Instance->object->Position().z > object->Position().z) {
        isReached = true;
        light = 1;
        Sound::Play("Runner_Lane").SetPitch(pitch);
    }
    light = std::max(light - FrameTime() / 0.6f, 0.0f);
    object->Get<Figure>()->material.glow = light;
}

void GantletHPBar::OnFrame() {
    Player* hero = Player::Instance.Get();
    if (!hero) return;
    if (_playerName->GetText().empty() && IsSignedIn())
        _playerName->SetText(GamesparksData::PlayerData.DisplayName);
    const PlayerParameters& stats = *hero->Stats();
    _gantletHpSliderBar->fill = float(stats.CurrentHP) / float(stats.MaxHealth);
    if (stats.CurrentHP < std::exchange(shownHealth, stats.CurrentHP)) flash->Flash();
}
