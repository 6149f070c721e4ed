#include "game/modes/RivalControl.h"

#include <algorithm>

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Joystick.h"
#include "engine/navigation/Agent.h"
#include "game/GameSettings.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/multiplayer/BotPartner.h"
#include "game/multiplayer/FakePlayer.h"
#include "game/multiplayer/GameManagerForMultiplayer.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/multiplayer/PlayerObservable.h"
#include "game/stage/DeathScreen.h"
#include "game/stage/FlashTexts.h"
#include "game/stage/ResourcesManager.h"
#include "game/stage/SceneControl.h"
#include "game/stage/VictoryScreen.h"

DESCRIBE(RivalControl, GameControl, playerStartPoints)

void RivalControl::OnCreate() {
    GameControl::OnCreate();
    MultiplayerPauseEnabled = false;
}

void RivalControl::OnFirstFrame() {
    GameControl::OnFirstFrame();
    isShared = !GameSettings::IsSinglePlayer();
    hasRival = isShared || BotPartner::Instance;
    if (!isShared) SetPlayerPosition();
}

void RivalControl::SetMultiplayerPlayerPosition() {
    Player* hero = Player::Instance.Get();
    size_t index = size_t(std::max(PhotonNetworkExtension::LocalPlayerIndex(), 0));
    if (!hero || index >= playerStartPoints.size()) return;
    const SceneObject& start = *playerStartPoints[index];
    Place(*hero, start.Position());
    hero->object->SetRotation(start.Rotation());
    PlayerObservable::NotifyPartner("SetPlayerPosition", {start.Position()});
}

void RivalControl::BeginFight(float secondsLate) {
    PlayerParameters& stats = *Player::Instance->Stats();
    stats.MaxHealth = stats.CurrentHP = Health;
    stats.BaseHP = float(Health);
    if (BotPartner::Instance) BotPartner::Instance->SetHPAndDamage();
    StartRoutine(CheckForEndStage());
    if (FightCountdownScreen::Instance)
        FightCountdownScreen::Instance->StartCountdown(std::clamp(secondsLate, 0.0f, 2.0f));
}

int RivalControl::RivalsLeft() const {
    int bots = BotPartner::Instance && !BotPartner::Instance->FakeCoopPlayerDied;
    if (!ResourcesManager::Instance) return bots;
    return bots +
           int(std::ranges::count_if(ResourcesManager::Instance->FakePlayers,
                                     [](auto& rival) { return rival && !rival->FakePlayerDied; }));
}

// ---- Defeat ----

void RivalControl::DoOnDeath() {
    if (isOver) return;
    if (isShared) PlayerObservable::NotifyPartner("DoOnDeathRPC");
    Lose();
}

// A disconnected player has lost: there is no telling how the others are doing, but they have seen
// the player leave.
void RivalControl::OnFrame() {
    GameControl::OnFrame();
    bool isOnWayHome = SceneControl::CurrentScene == 0;
    if (isShared && !isOver && !isOnWayHome && !PhotonNetworkExtension::InRoom()) Lose();
}

// A player who minimises the game loses at once; otherwise, the others would be fighting an idle
// hero.
void RivalControl::OnApplicationPause(bool isPaused) {
    if (!isPaused || !isShared || isOver) return;
    PhotonNetworkExtension::Disconnect();
    Lose();
}

void RivalControl::Lose() {
    isOver = true;
    place = std::max(RivalsLeft(), 1);  // now, as rivals may fall before the result is shown
    Player& hero = *Player::Instance;
    if (Joystick) Joystick->Center();
    hero.FallDown();
    hero.PlayerDied = true;
    hero.SetEnabled(false);
    if (ResourcesManager::Instance)
        std::erase(ResourcesManager::Instance->AllPlayers, hero.PlayerObservable);
    defeat = StartRoutine(ShowDefeat());
}

// The player first sees the hero fall.
Routine RivalControl::ShowDefeat() {
    co_await Seconds(1.5f);
    DeathScreen::Open();
}

// ---- Victory ----

bool RivalControl::IsStageFinished() const {
    return isOver ? place == 0 : hasRival && RivalsLeft() == 0;
}

// The remaining enemies fall when the player wins.
void RivalControl::OnStageEnd() {
    isOver = true;
    place = 0;
    Player::Instance->Stats()->IsInvincible = true;
    for (EnemyBehavior* enemy : UniqueEnemies()) enemy->Stats()->CurrentHP = 0;
    GameControl::OnStageEnd();
    if (FlashTextControl::Instance) FlashTextControl::Instance->Activate();
    StartRoutine(ShowVictory());
}

Routine RivalControl::ShowVictory() {
    co_await Seconds(2.5f);
    VictoryScreen::Open();
    if (isShared) GameManagerForMultiplayer::LeaveRoom();
}

// Losers are paid as well, according to their place.
EndScreen* RivalControl::PendingResultScreen() const {
    if (!isOver) return nullptr;
    if (place == 0) return VictoryScreen::Instance.Get();
    return DeathScreen::Instance.Get();
}
