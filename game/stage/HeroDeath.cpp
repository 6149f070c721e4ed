#include "engine/canvas/Joystick.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/Replies.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerFlash.h"
#include "game/combat/PlayerParameters.h"
#include "game/multiplayer/BotPartner.h"
#include "game/multiplayer/GameManagerForMultiplayer.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/multiplayer/PlayerObservable.h"
#include "game/platform/AnalyticsManager.h"
#include "game/platform/RemoteConfigData.h"
#include "game/services/GenericPopup.h"
#include "game/services/LocalizationController.h"
#include "game/services/ParticleManager.h"
#include "game/services/ScreenControl.h"
#include "game/stage/DeathScreen.h"
#include "game/stage/GameControl.h"
#include "game/stage/ReviveScreen.h"

using GamesparksData::PlayerData;

void GameControl::DoOnDeath() {
    Player* hero = Player::Instance.Get();
    if (!hero || hero->PlayerDied) return;
    if (Joystick) Joystick->Center();
    StartRoutine(DelayReviveScreen());
    hero->FallDown();
    AnalyticsManager::LogEvent("battle_die");
    hero->PlayerDied = true;
}

Routine GameControl::DelayReviveScreen() {
    co_await Seconds(3);
    // The screen may be open for the partner, and still fade out after they go on or leave.
    while (IsPaused() || ReviveScreen::IsShown()) co_await NextFrame();
    // The partner may have revived the hero or ended the run.
    if (Player::IsUp() || ScreenControl::DefeatOrVictory) co_return;
    GamePause = ::GamePause::YES;
    GameSettings::IsSinglePlayer() ? HandleDeathAlone() : HandleDeathTogether();
}

void GameControl::HandleDeathAlone() {
    if (PlayerData.RemainingRevives > 1) return UseExtraLife();
    if (ScreenControl::DefeatOrVictory) return;
    BotPartner* bot = BotPartner::Instance.Get();
    if (PlayerData.RemainingRevives == 1 && (!bot || PlayerData.ReviveRunes > 0))
        return RevieveScreenOpen();
    if (!AskBotForHelp()) DeathScreen::Open();
}

bool GameControl::HasRevives() const {
    return PlayerData.RemainingRevives > 0;
}

bool GameControl::AskBotForHelp() {
    BotPartner* bot = BotPartner::Instance.Get();
    if (!bot || !bot->CanHelp()) return false;
    bot->RevivingPlayer = true;
    ReviveScreenOpenPlayerNeedHelp();
    return true;
}

void GameControl::UseExtraLife() {
    PlayerClickRevive = true;
    ParticleManager::ShowAt("ResurectEffect",
                            Player::Instance->object->Position() + Vector3{0, 0.01f, 0});
    DoRevive();
    AnalyticsManager::LogEvent("battle_revive", "battle_revive_reason", "extra_life");
}

void GameControl::RevieveScreenOpen() {
    if (!GameSettings::IsSinglePlayer() && PhotonNetworkExtension::PlayersInRoom() > 1)
        PlayerObservable::NotifyPartner("ShowReviveScreen", {0});
    ReviveScreen::Instance->Open();
}

void GameControl::ShowReviveMessage(const char* title, const char* waiting, bool canReviveFriend) {
    ReviveScreen::Instance->Open();
    ReviveScreen::Instance->TurnOffReviveButton();
    ReviveScreen::Instance->Explain(title, waiting, canReviveFriend);
}
void GameControl::ReviveScreenOpenByCoopFake() {
    ShowReviveMessage("Friend_Died", "You_have_Fallen_Multiplayer", false);
}
void GameControl::ReviveScreenOpenByCoopFakeNoLife() {
    ShowReviveMessage("Friend_Died", "", true);
}
void GameControl::ReviveScreenOpenPlayerNeedHelp() {
    ShowReviveMessage("Revive_Popup", "Waiting_Friend_Revive_You", false);
}

// Opens the rune shop, or the diamond shop if there are too few diamonds for a rune.
static void OpenShop() {
    constexpr int fewDiamonds = 99;
    ScreenControl::Instance->ShowScreen(PlayerData.Diamonds > fewDiamonds ? "RuneShopScreenPopup"
                                                                          : "ShopScreenPopup");
}

void GameControl::OnRevive() {
    bool isForRune = RemoteConfigData::UseReviveRunes;
    int price = isForRune ? 1 : 30;
    if ((isForRune ? PlayerData.ReviveRunes : PlayerData.Diamonds) < price) {
        if (!GameSettings::IsSinglePlayer())
            return InsufficientTextInGame::ShowMessage("Insufficient_Gems_Popup");
        ReviveScreen::Instance->StopCountdown();
        return OpenShop();
    }
    PlayerClickRevive = true;
    Player::Instance->InvincibilityStarActivated = true;
    ReviveScreen::Instance->Pay(isForRune ? CurrencyType::ReviveRune : CurrencyType::Diamond, price,
                                IfAlive(this, &GameControl::ReviveResponse));
}

void GameControl::ReviveResponse(const BackendReply&) {
    DoRevive();
    PlayerFlash::Enabled = true;
    AnalyticsManager::LogEvent("battle_revive", "battle_revive_reason", "gems");
    PlayerRevived = true;
}

void GameControl::DoRevive() {
    if (GameSettings::IsSinglePlayer())
        ReviveScreen::Instance->Resume();
    else
        PlayerObservable::NotifyPartner("SyncBothClickOnRevive");
    StandUp();
    ReviveScreen::Instance->SpendRevive();
    BotPartner* bot = BotPartner::Instance.Get();
    if (bot && bot->FakeCoopPlayerDied && bot->NumberOfLifes > 0) bot->ReviveCoopFakePlayer();
}

void GameControl::StandUp() {
    Player& hero = *Player::Instance;
    hero.Stats()->CurrentHP = hero.Stats()->MaxHealth;
    hero.PlayerDied = false;
    ReviveScreen::Instance->InstantiateInvisibilityStar();
    hero.StandUpIfAlive();
    auto* coordinator = GameManagerForMultiplayer::Instance.Get();
    if (coordinator && coordinator->RequestedLevelUpStatus &&
        !PhotonNetworkExtension::IsMasterClient())
        coordinator->SendLevelUpStatus();
}

void GameControl::DestroyMinesInRadius() const {
    if (Player::Instance) MinesSwept.Raise(Player::Instance->object->Position(), 3);
}
