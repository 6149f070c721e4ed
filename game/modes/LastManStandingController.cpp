#include "game/modes/LastManStandingController.h"

#include <algorithm>

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/Developer.h"
#include "engine/SceneObject.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/Replies.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/Player.h"
#include "game/modes/EnemyInstantiationContoller.h"
#include "game/multiplayer/GameManagerForMultiplayer.h"
#include "game/multiplayer/NetworkView.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/multiplayer/PlayerObservable.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/services/GenericPopup.h"
#include "game/services/ScreenControl.h"
#include "game/skills/EnumToSkillConverter.h"
#include "game/stage/ResourcesManager.h"
#include "game/stage/ReviveScreen.h"
#include "game/stage/sound/EliasController.h"

using GamesparksData::PlayerData;

DESCRIBE(EnemyParametersScaleData, void, HpToScalePercentage, BaseDamagePercetage)
DESCRIBE(LastManStandingController, RivalControl, ScaleData, StageRestartCount, SkillsToRemove,
         OnPauseStatusChange)
DESCRIBE(LastManStantingNetworking, Component)
ANYBODY_CALLS(LastManStantingNetworking, ReadySyncReceive)
MASTER_CALLS(LastManStantingNetworking, GameStartTimestampSend)

void LastManStandingController::OnFirstFrame() {
    RivalControl::OnFirstFrame();
    if (EliasController::Instance) EliasController::Instance->Play();
    if (EnumToSkillConverter* catalogue = EnumToSkillConverter::Instance.Get())
        std::erase_if(catalogue->LevelUpSkills, [this](const SkillToIcon& offer) {
            return std::ranges::find(SkillsToRemove, offer.SkillEnum) != SkillsToRemove.end();
        });
}

void LastManStandingController::OnFrame() {
    RivalControl::OnFrame();
    if (Developer::KeyWentDown(Key::Shift)) KillAllEnemies();
    if (!Developer::KeyWentDown(Key::Down) || isOver) return;
    PhotonNetworkExtension::Disconnect();
    Lose();
}

// Called for each wave. Enemies left over from earlier waves are scaled up again, too.
void LastManStandingController::InitializeLevelParameters() {
    RivalControl::InitializeLevelParameters();
    TotalXPForLevel = 0;  // experience comes from the waves, not at the end
    for (auto& [object, enemy] : EnemyDictionary)
        if (object && enemy) Scale(*enemy->Stats());
}

static int ScaledUp(int value, int percentage) {
    constexpr int64_t limit = 1000000;
    return int(std::min(value + int64_t(percentage) * value / 100, limit));
}

void LastManStandingController::Scale(EnemyParameters& stats) const {
    int before = stats.MaxHealth;
    stats.MaxHealth = ScaledUp(before, ScaleData.HpToScalePercentage * StageRestartCount);
    if (stats.CurrentHP == before) stats.CurrentHP = stats.MaxHealth;
    for (int* damage : {&stats.CurrentDamage, &stats.CollisionDamage})
        *damage = ScaledUp(*damage, ScaleData.BaseDamagePercetage * StageRestartCount);
}

bool LastManStandingController::IsStageFinished() const {
    bool hasHeldOut = GameSettings::IsSinglePlayer() && StageRestartCount >= RestartsToWin;
    return RivalControl::IsStageFinished() || hasHeldOut;
}

// ---- Revival ----

void LastManStandingController::RevieveScreenOpen() {
    bool isWon = isShared && RivalsLeft() < 2;
    if (!isOver || isWon || ScreenControl::DefeatOrVictory) return;
    StopRoutine(defeat);
    ReviveScreen::Instance->Open();
    ReviveScreen::Instance->TurnOnReviveButton(false);
}

void LastManStandingController::OnRevive() {
    constexpr int price = 30;
    if (PlayerData.Diamonds < price)
        return InsufficientTextInGame::ShowMessage("Insufficient_Gems_Popup");
    ReviveScreen::Instance->Pay(CurrencyType::Diamond, price,
                                IfAlive(this, &LastManStandingController::ReviveResponseCallback));
}

void LastManStandingController::ReviveResponseCallback(const BackendReply&) {
    ReviveScreen::Instance->Resume();
    StandUp();
    ReviveScreen::Instance->SpendRevive();
    PlayerRevived = true;
}

void LastManStandingController::StandUp() {
    Player& hero = *Player::Instance;
    if (ResourcesManager::Instance)
        ResourcesManager::Instance->AllPlayers.push_back(hero.PlayerObservable);
    if (isShared) PlayerObservable::NotifyPartner("OnReviveRPC");
    hero.SetEnabled(true);
    isOver = false;
    RivalControl::StandUp();
}

// ---- The app in the background ----

// Makes an available player the master client.
static void TransferMasterClient() {
    int next = 0;
    for (const auto& player : GameManagerForMultiplayer::Instance->PlayerAvailabilityStatus)
        if (player.status && !next) next = player.actor;
    if (GameManagerForMultiplayer::Instance->PlayerAvailabilityStatus.empty())
        for (const RealtimePlayer& player : RealtimeService::Instance->Room().Players)
            if (!player.IsLocal && !next) next = player.ActorNumber;
    if (next) RealtimeService::Instance->SetMasterClient(next);
}

// While the player is away, enemies fight his puppet on the other client, and the damage it takes
// counts.
void LastManStandingController::OnPauseStatusChange(bool pause) {
    if (!isShared || isOver || !PhotonNetworkExtension::InRoom()) return;
    if (!pause && PhotonNetworkExtension::SecondsSince(_pauseTimestamp) >= 3) {
        PhotonNetworkExtension::Disconnect();
        return Lose();
    }
    GameManagerForMultiplayer::Instance->SendAvailabilityStatus(!pause);
    if (pause) {
        _pauseTimestamp = PhotonNetworkExtension::ServerTimestamp();
        PlayerObservable::NotifyPartner("EnableFakePlayerTakeDamage");
        TransferMasterClient();
    } else {
        PlayerObservable::NotifyPartner("DisableFakePlayerTakeDamage");
    }
    RealtimeService::Instance->SendOutgoing();
}

void LastManStandingController::OnApplicationQuit() {
    RivalControl::OnApplicationQuit();
    if (!isShared) return;
    GameManagerForMultiplayer::Instance->SendAvailabilityStatus(false);
    PhotonNetworkExtension::Disconnect();
}

// ---- The start ----

void LastManStantingNetworking::OnFirstFrame() {
    if (!GameSettings::IsSinglePlayer())
        PhotonNetworkExtension::RPC("ReadySyncReceive", RpcTarget::Others, {},
                                    object->Get<NetworkView>());
    StartRoutine(WaitForPlayers());
}

// The master client may leave in the meantime; then the next one starts the match.
Routine LastManStantingNetworking::WaitForPlayers() {
    co_await NextFrame();  // the hero is still being set up
    if (GameSettings::IsSinglePlayer()) {
        GameStartTimestampSend(PhotonNetworkExtension::ServerTimestamp());
        co_return;
    }
    while (!PhotonNetworkExtension::IsMasterClient() ||
           _playerReadyCount < PhotonNetworkExtension::PlayersInRoom() - 1)
        co_await NextFrame();
    PhotonNetworkExtension::RPC("GameStartTimestampSend", RpcTarget::All,
                                {PhotonNetworkExtension::ServerTimestamp()},
                                object->Get<NetworkView>());
}

void LastManStantingNetworking::GameStartTimestampSend(int stamp) {
    EnemyInstantiationContoller* waves = EnemyInstantiationContoller::Instance.Get();
    if (!waves || std::exchange(GameCanStart, true)) return;
    waves->GameStartTimestamp = PhotonNetworkExtension::SecondsSince(stamp);
    waves->StartGame();
}
