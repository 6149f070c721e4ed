#include "game/backend/InternetConnectionCheck.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/Scenes.h"
#include "engine/StartOver.h"
#include "engine/services/BackendService.h"
#include "engine/services/PingService.h"
#include "game/GameSettings.h"
#include "game/backend/InternetConnectionErrorPopup.h"
#include "game/multiplayer/GameManagerForMultiplayer.h"
#include "game/services/ScreenControl.h"
#include "game/stage/CinematicScene.h"
#include "game/stage/GameControl.h"
#include "game/stage/PauseScreen.h"
#include "game/stage/RunReport.h"
#include "game/stage/SceneControl.h"

DESCRIBE(InternetConnectionCheck, Component)
STARTS_OVER(InternetConnectionCheck, HasInternet)

using Overlay = InternetConnectionErrorPopup;

void InternetConnectionCheck::OnCreate() {
    if (Instance) return;
    Instance = this;
    object->KeepAcrossScenes();
}

void InternetConnectionCheck::OnFirstFrame() {
    Subscribe();
}

void InternetConnectionCheck::OnDisable() {
    Unsubscribe();
}

void InternetConnectionCheck::Subscribe() {
    Unsubscribe();
    if (!BackendService::Instance) return;
    availabilityListener = BackendService::Instance->AddAvailabilityListener(
        [self = Ref(this)](bool isAvailable) { self->HasInternetConnection(isAvailable); });
}

void InternetConnectionCheck::Unsubscribe() {
    if (availabilityListener)
        BackendService::Instance->RemoveAvailabilityListener(availabilityListener);
    availabilityListener = 0;
}

// A fight waits there for the player, unless he has something to decide anyway. A level that is
// over just goes on, and so does a story.
void InternetConnectionCheck::ShowPauseScreen() {
    GameControl* stage = GameControl::Instance.Get();
    if (!stage || stage->EndStageFlag || !SceneControl::Instance || !ScreenControl::Instance ||
        !PauseScreen::Instance || ScreenControl::DefeatOrVictory || CinematicScene::Instance)
        return;
    if (!ScreenControl::Instance->IsPlayerAsked()) {
        ScreenControl::Instance->ShowScreen("PauseScreen");
        PauseScreen::Instance->Init();
    }
    _previousGamePauseState = GamePause::YES;
}

void InternetConnectionCheck::HasInternetConnection(bool hasConnection) {
    if (hasConnection) {
        if (Overlay::Instance) Overlay::Instance->HidePopup();
        if (!_previousHasInternetValue) ShowPauseScreen();
    } else {
        GameControl* stage = GameControl::Instance.Get();
        if (HasInternet && _previousHasInternetValue)  // the gap begins
            _previousGamePauseState = stage ? stage->GamePause : GamePause::NO;
        if (Overlay::Instance) Overlay::Instance->ShowPopup();
    }
    HasInternet = hasConnection;
    if (HasInternet) RunReport::SendAgain();
}

void InternetConnectionCheck::OnFrame() {
    if (!HasInternet && GameControl::Instance) {
        GamePause& pause = GameControl::Instance->GamePause;
        // What held the stage is over: a video goes on without a connection.
        if (pause == GamePause::NO) _previousGamePauseState = GamePause::NO;
        pause = GamePause::YES;
    }
    // A scene that came during the gap has an overlay of its own, still hidden.
    if (!HasInternet && Overlay::Instance && !Overlay::Instance->IsPopupActive())
        _previousHasInternetValue = true;
    if (_previousHasInternetValue == HasInternet) return;
    if (GameControl::Instance) HasInternet ? GoOn() : LeaveSharedRun();
    _previousHasInternetValue = HasInternet;
}

void InternetConnectionCheck::GoOn() {
    GameControl& stage = *GameControl::Instance;
    // Unless the player has answered a question in this very frame, and goes on already.
    if (stage.GamePause == GamePause::YES) stage.GamePause = _previousGamePauseState;
    if (GameSettings::IsSinglePlayer()) return;
    GameSettings::GameState = GameState::SinglePlayer;
    if (!stage.EnemyDictionary.IsEmpty() && stage.CheckAllEnemiesHP()) stage.ReinstantiateEnemies();
}

void InternetConnectionCheck::LeaveSharedRun() {
    if (GameSettings::IsSinglePlayer()) return;
    if (SceneControl::Instance) SceneControl::Instance->StartFadeOutAnim();
    GameSettings::GameState = GameState::SinglePlayer;
    if (GameManagerForMultiplayer::Instance) GameManagerForMultiplayer::Instance->PartWays();
}

void InternetConnectionCheck::OnApplicationPause(bool isPaused) {
    if (!isPaused) StartRoutine(CheckAfterReturn());
}

Routine InternetConnectionCheck::CheckAfterReturn() {
    co_await Seconds(1);
    InternetConnectionCheckNew::CheckInternetConnection([self = Ref(this)](bool isConnected) {
        if (self) self->HasInternetConnection(isConnected);
    });
    Subscribe();
    if (BackendService::Instance) HasInternetConnection(BackendService::Instance->IsAvailable());
}

// Waits for one answer of the network; its object exists only for that.
class InternetConnectionCheckGameObject : public Component {
public:
    void Start(std::function<void(bool)> callback) {
        _callback = std::move(callback);
        if (PingService::Instance)
            PingService::Instance->Ping(_adress, [self = Ref(this)](bool isAlive) {
                if (self) self->Answer(isAlive);
            });
        StartRoutine(TimeOut());
    }

private:
    Routine TimeOut() {
        co_await RealSeconds(_timeout);
        Answer(false);
    }
    void Answer(bool isAlive) {
        LogInfo("Internet Conenction: ", isAlive ? "True" : "False");
        _callback(isAlive);
        object->Destroy();
    }

    std::function<void(bool)> _callback;
    std::string _adress = "8.8.8.8";  // a name server that everybody reaches
    float _timeout = 1;
};

void InternetConnectionCheckNew::CheckInternetConnection(std::function<void(bool)> callback) {
    SceneObject* probe = Scenes::NewObject("CheckInternet");
    probe->Add<InternetConnectionCheckGameObject>()->Start(std::move(callback));
}
