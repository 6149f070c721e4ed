#include "game/backend/InternetConnectionCheck.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/Scenes.h"
#include "engine/StartOver.h"
#include "engine/services/BackendService.h"
#include "engine/services/PingService.h"
#include "game/backend/InternetConnectionErrorPopup.h"

DESCRIBE(InternetConnectionCheck, Component)
STARTS_OVER(InternetConnectionCheck, HasInternet)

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

void InternetConnectionCheck::HasInternetConnection(bool hasConnection) {
    if (InternetConnectionErrorPopup* overlay = InternetConnectionErrorPopup::Instance.Get())
        hasConnection ? overlay->HidePopup() : overlay->ShowPopup();
    HasInternet = hasConnection;
    OnConnectionChecked.Raise();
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

// Waits for a single ping reply, then destroys its object.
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
    std::string _adress = "8.8.8.8";  // a public DNS server
    float _timeout = 1;
};

void InternetConnectionCheckNew::CheckInternetConnection(std::function<void(bool)> callback) {
    SceneObject* probe = Scenes::NewObject("CheckInternet");
    probe->Add<InternetConnectionCheckGameObject>()->Start(std::move(callback));
}
