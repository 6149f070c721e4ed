#include "game/multiplayer/SharedObjects.h"

#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/Scenes.h"
#include "game/combat/PlayerBehavior.h"
#include "game/multiplayer/NetworkView.h"
#include "game/multiplayer/Observed.h"
#include "game/multiplayer/PhotonPool.h"
#include "game/multiplayer/RemoteCalls.h"

DESCRIBE(SharedObjects, Component)
DESCRIBE_ENUM(RpcTarget, All, Others, MasterClient, OthersBuffered)

enum SharedEvent { RemoteCallEvent = 200, ObjectCreatedEvent, ObjectDestroyedEvent };

static constexpr int FramesBetweenStates = 4;   // 15 times a second
static constexpr size_t ObjectsPerMessage = 8;  // so that a message fits into one packet
static constexpr int MaxSharedObjects = 300;    // far more than any run needs

static RealtimeService* GetServiceInRoom() {  // null outside a room
    RealtimeService* service = RealtimeService::Instance;
    return service && service->InRoom() ? service : nullptr;
}

void SharedObjects::OnEnable() {
    if (RealtimeService::Instance) RealtimeService::Instance->AddListener(this);
}
void SharedObjects::OnDisable() {
    if (RealtimeService::Instance) RealtimeService::Instance->RemoveListener(this);
}

// ---- Calls ----

void SharedObjects::Call(const std::string& name, RpcTarget target, const Values& values,
                         const Ref<NetworkView>& view) {
    if (!view) return;
    RemoteCall call = RemoteCalls::Find(*view, name);
    if (call.receiver && !RemoteCalls::Fit(call, values))
        return LogError(name, " cannot be called on ", view->object->name, " with these arguments");

    RealtimeService* service = GetServiceInRoom();
    bool isMaster = !service || service->IsMasterClient();
    bool isForMasterAlone = target == RpcTarget::MasterClient;
    if (service && view->ViewID != 0 && !(isForMasterAlone && isMaster)) {
        RaiseEventOptions options;
        if (isForMasterAlone) options.Receivers = EventReceivers::MasterClient;
        if (target == RpcTarget::OthersBuffered) options.Caching = EventCaching::AddToRoomCache;
        options.CacheKey = view->ViewID;
        service->RaiseEvent(RemoteCallEvent, Values{view->ViewID, name, values}, options);
    }
    if (target == RpcTarget::All || (isForMasterAlone && isMaster))
        RemoteCalls::Run(*view, name, values, service ? service->LocalActor() : 0, isMaster);
}

void SharedObjects::OnRemoteCall(const RealtimeEvent& event, const Values& values) {
    if (values.size() != 3) return;
    auto* id = values[0].As<int64_t>();
    auto* name = values[1].As<std::string>();
    auto* arguments = values[2].As<Values>();
    NetworkView* view = id ? NetworkView::Find(int(*id)) : nullptr;
    if (!view || !name || !arguments) return;
    // Any player may hurt enemies, but only a hero's own player may report what the hero does and
    // suffers.
    bool isHero = view->object->Get<PlayerBehavior>();
    bool isOpenToAnybody = *name == "ShowText" || *name == "SendFakePlayerCurrentHP";
    if (isHero && !isOpenToAnybody && event.Sender != view->Owner())
        return LogWarning("Player ", event.Sender, " is not allowed to call ", *name, " on ",
                          view->object->name);
    RemoteCalls::Run(*view, *name, *arguments, event.Sender, event.IsFromMaster);
}

// ---- Objects of the room ----

SceneObject* SharedObjects::Create(const std::string& templateName, Vector3 position,
                                   Quaternion rotation) {
    RealtimeService* service = GetServiceInRoom();
    if (service && !service->IsMasterClient())
        return LogError("Only the room's master can create ", templateName), nullptr;
    SceneObject* made = ::Create(PhotonPool::Find(templateName), position, rotation);
    if (!made || !service) return made;

    Values ids;
    for (NetworkView* view : made->GetAllInChildren<NetworkView>(true)) {
        view->IsRoomObject = true;
        view->SetViewID(NetworkView::AllocateViewID());
        ids.push_back(view->ViewID);
    }
    if (ids.empty()) return LogError(templateName, " has no NetworkView"), made;
    RaiseEventOptions options;
    options.Caching = EventCaching::AddToRoomCacheGlobal;
    options.CacheKey = int(*ids[0].As<int64_t>());
    service->RaiseEvent(ObjectCreatedEvent, Values{templateName, position, rotation, ids}, options);
    return made;
}

void SharedObjects::OnObjectCreated(const RealtimeEvent& event, const Values& values) {
    if (!event.IsFromMaster || values.size() != 4 || !RemoteCalls::AreWellFormed(values)) return;
    auto* name = values[0].As<std::string>();
    auto* position = values[1].As<Vector3>();
    auto* rotation = values[2].As<Quaternion>();
    auto* ids = values[3].As<Values>();
    if (!name || !position || !rotation || !ids) return;
    if (std::ranges::count_if(NetworkView::All(), &Ref<NetworkView>::Get) >= MaxSharedObjects)
        return LogWarning("Player ", event.Sender,
                          " tried to create more objects than a run can hold");
    SceneObject* made = ::Create(PhotonPool::Find(*name), *position, *rotation);
    if (!made) return;
    std::vector<NetworkView*> views = made->GetAllInChildren<NetworkView>(true);
    for (size_t i = 0; i < std::min(views.size(), ids->size()); ++i) {
        views[i]->IsRoomObject = true;
        if (auto* id = (*ids)[i].As<int64_t>()) views[i]->SetViewID(int(*id));
    }
}

void SharedObjects::Destroy(SceneObject* object) {
    NetworkView* view = object->Get<NetworkView>();
    if (RealtimeService* service = GetServiceInRoom(); service && view && view->ViewID != 0) {
        if (!service->IsMasterClient() && !view->IsMine())
            return LogError(object->name, " belongs to another player");
        service->RaiseEvent(ObjectDestroyedEvent, view->ViewID);
        service->RemoveCachedEvents(view->ViewID);  // later joiners get no copy
    }
    object->Destroy();
}

void SharedObjects::OnObjectDestroyed(const RealtimeEvent& event) {
    auto* id = event.Content.As<int64_t>();
    NetworkView* view = id ? NetworkView::Find(int(*id)) : nullptr;
    if (!view) return;
    bool isHero = view->object->Get<PlayerBehavior>();  // only its own player may destroy it
    if (event.Sender == view->Owner() || (event.IsFromMaster && !isHero)) view->object->Destroy();
}

void SharedObjects::RemoveRoomObjects() {
    for (const Ref<NetworkView>& view : std::vector(NetworkView::All()))
        if (view && view->IsRoomObject) view->object->Destroy();
}

void SharedObjects::OnEvent(const RealtimeEvent& event) {
    static const Values none;
    auto* list = event.Content.As<Values>();
    const Values& values = list ? *list : none;
    if (event.Code == RemoteCallEvent) OnRemoteCall(event, values);
    if (event.Code == ObjectCreatedEvent) OnObjectCreated(event, values);
    if (event.Code == ObjectDestroyedEvent) OnObjectDestroyed(event);
}

// ---- States ----

void SharedObjects::OnFrame() {
    RealtimeService* service = GetServiceInRoom();
    if (service && service->Room().Players.size() > 1 && FrameNumber() % FramesBetweenStates == 0)
        SendStates();
}

static Values StateOf(const Observed& component) {
    Values state;
    component.WriteState(state);
    return state;
}

void SharedObjects::SendStates() {
    Values message;
    auto send = [&] {
        if (!message.empty()) RealtimeService::Instance->SendObserved(std::move(message));
        message.clear();
    };
    for (const Ref<NetworkView>& view : NetworkView::All()) {
        if (!view || !view->object->IsActive() || !view->IsMine()) continue;
        Values object{view->ViewID};
        for (Observed* component : view->object->GetAll<Observed>())
            object.push_back(StateOf(*component));
        if (object.size() > 1) message.push_back(std::move(object));
        if (message.size() == ObjectsPerMessage) send();
    }
    send();
}

static bool HaveSameTypes(const Values& a, const Values& b) {
    return std::equal(a.begin(), a.end(), b.begin(), b.end(), [](const Value& a, const Value& b) {
        return a.held.index() == b.held.index();
    });
}

void SharedObjects::OnObserved(int sender, const Value& content) {
    auto* message = content.As<Values>();
    if (!message || !RemoteCalls::AreWellFormed(*message)) return;
    for (const Value& item : *message) {
        auto* object = item.As<Values>();
        auto* id = object && !object->empty() ? object->front().As<int64_t>() : nullptr;
        NetworkView* view = id ? NetworkView::Find(int(*id)) : nullptr;
        if (!view || view->Owner() != sender) continue;
        std::vector<Observed*> components = view->object->GetAll<Observed>();
        for (size_t i = 0; i < components.size() && i + 1 < object->size(); ++i) {
            auto* state = (*object)[i + 1].As<Values>();
            if (state && HaveSameTypes(*state, StateOf(*components[i])))
                components[i]->ReadState(*state);
        }
    }
}
