#include "game/multiplayer/LauncherMultiplayer.h"

#include <algorithm>

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/Developer.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/CanvasMotion.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "game/GameSettings.h"
#include "game/combat/HealthUI.h"
#include "game/multiplayer/PartnerSearch.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/multiplayer/Screens.h"
#include "game/services/LocalizationController.h"
#include "game/services/Utility.h"
#include "game/stage/PrefabManager.h"
#include "game/stage/SceneControl.h"

DESCRIBE(LauncherMultiplayer, Component, title, infoText, _numberOfPlayerText, cancelButton,
         cancelText, awaited, arrived, partner, CancelMatch)

static constexpr float MatchStartDelay = 1.2f;  // seconds from the partner's arrival to the run

// A duel has no enemies: the players fight each other.
static bool IsDuel() {
    return std::ranges::all_of(SceneControl::LevelsToLoad,
                               [](const auto& level) { return level.EnemyConfiguration < 0; });
}

void LauncherMultiplayer::OnCreate() {
    search = object->Add<PartnerSearch>();
    search->matchStartDelay = MatchStartDelay;
}

void LauncherMultiplayer::OnFirstFrame() {
    ResetSearch();  // the previous one
}

void LauncherMultiplayer::ResetSearch() {
    StopRoutine(_waifForCoopFake);
    search->GiveUp();
    coopFake.clear();
    isNobodyThere = false;
    GameSettings::ResetRunSettings();
}

void LauncherMultiplayer::FindMatch() {
    if (std::exchange(isOpen, true)) return;
    title->SetKey(IsDuel() ? "Duel_Searching" : "Event_Searching");
    search->Begin(GameSettings::CurrentEventID, MaxPlayersPerRoom);
    _waifForCoopFake = StartRoutine(WaitForCoopFake());
    Utility::StartCrossfade(this, Screens::Instance->WaitingScreen, Screens::Instance->MainMenu, 5);
}

void LauncherMultiplayer::CancelMatch() {
    if (cancelButton->isInteractable) ReturnToMenu(10);
}

// A phone doesn't let a game in the background answer the other players.
void LauncherMultiplayer::OnApplicationPause(bool isPaused) {
    if (isPaused) ReturnToMenu(5);
}

void LauncherMultiplayer::ReturnToMenu(float speed) {
    if (!std::exchange(isOpen, false)) return;
    ResetSearch();
    GameSettings::HasPlayedGame = false;
    Utility::StartCrossfade(this, Screens::Instance->MainMenu, Screens::Instance->WaitingScreen,
                            speed);
}

// ---- If nobody joins ----

// Closes the room before giving up. If another player gets in at the last moment, this client
// learns of it before the room is reported closed, so nobody is left behind. Without a connection,
// nobody can have joined.
Routine LauncherMultiplayer::WaitForCoopFake() {
    float patience = IsDuel() ? 20 : 5;  // duels have no bot to fall back on
    for (double aloneSince = GameTime();; co_await NextFrame()) {
        RealtimeService& service = *RealtimeService::Instance;
        int players = PhotonNetworkExtension::PlayersInRoom();
        if (players > 1) aloneSince = GameTime();
        if (GameTime() - aloneSince < patience) continue;
        if (!service.IsConnected() || (players == 1 && !service.Room().IsOpen)) break;
        if (players == 1) service.SetRoomAccess(false, false);
    }
    search->GiveUp();
    if (Developer::isOn)
        LogWarning("nobody joined: games with --developer only meet others with --developer");
    if (IsDuel()) {
        isNobodyThere = true;
        cancelText->ChangeText(LocalizationController::GetSingleText("Common_Back"));
        co_return;
    }
    HealthUI::SetBotUsername();
    PrefabManager& registry = *PrefabManager::Instance;
    registry.announcedPartner = Chance().Pick(registry.CoopFakePlayers);
    coopFake = NameOf(registry.announcedPartner.entry);
    co_await Seconds(MatchStartDelay);
    SceneControl::Instance->InstantiateCoopFake = true;
    SceneControl::Instance->LoadScene();
}

// ---- What the screen shows ----

void LauncherMultiplayer::OnFrame() {
    if (!isOpen) return;
    ShowPartner(coopFake.empty() ? search->PuppetName() : coopFake);
    int players = coopFake.empty() ? std::max(PhotonNetworkExtension::PlayersInRoom(), 1) : 2;
    std::string count = Text(players, "/", MaxPlayersPerRoom);
    if (_numberOfPlayerText->GetText() != count) {
        _numberOfPlayerText->SetText(count);
        CanvasMotion::Pop(*_numberOfPlayerText->object);
    }
    infoText->SetText(Status());
    cancelButton->isInteractable = players < MaxPlayersPerRoom;
}

void LauncherMultiplayer::ShowPartner(const std::string& who) {
    if (who == shownPartner) return;
    shownPartner = who;
    awaited->SetActive(who.empty());
    arrived->SetActive(!who.empty());
    if (who.empty()) return;
    partner->texture = who;
    CanvasMotion::Grow(*partner->object);
}

// Lights up the dots at the end of the text one by one.
static std::string WithAnimatedDots(const std::string& text) {
    size_t end = text.find_last_not_of('.') + 1, dots = text.size() - end;
    size_t dark = end + size_t(GameTime() / 0.4) % (dots + 1);
    return text.substr(0, dark) + "<color=#6F8BDE>" + text.substr(dark) + "</color>";
}

std::string LauncherMultiplayer::Status() const {
    using Texts = LocalizationController;
    if (isNobodyThere) return Texts::GetSingleText("Nobody_There");
    bool isDuel = IsDuel();
    if (!shownPartner.empty())
        return Texts::GetSingleText(isDuel ? "Opponent_Found" : "Partner_Found");
    RealtimeState state = RealtimeService::Instance->State();
    bool isSearching = state == RealtimeState::JoiningRoom || state == RealtimeState::InRoom;
    std::string key = isDuel && isSearching ? "Opponent_Awaited" : std::string(NameOf(state));
    return WithAnimatedDots(Texts::GetSingleText(key));
}
