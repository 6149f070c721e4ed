#include "game/multiplayer/PhotonGameobjectSpawner.h"

#include "engine/Content.h"
#include "engine/Log.h"
#include "engine/SceneObject.h"
#include "engine/Template.h"
#include "game/GameSettings.h"
#include "game/multiplayer/FakePlayer.h"
#include "game/multiplayer/NetworkView.h"
#include "game/multiplayer/RemoteCalls.h"

static constexpr int _spawnEventCode = 25;

PhotonGameobjectSpawner PhotonGameobjectSpawner::Instance;

static Template<> LoadPrefab(const std::string& path) {
    if (Content::FindFile("templates", path)) return TemplateNamed(path);
    LogError("PhotonGameobjectSpawner->SpawnGameobject: Could not load prefab from resource path ",
             path);
    return {};
}

SceneObject* PhotonGameobjectSpawner::SpawnGameObject(Vector3 position, Quaternion rotation,
                                                      const std::string& localResourcePath,
                                                      const std::string& receiverResourcePath,
                                                      bool activeFromStart) {
    Template<> prefab = LoadPrefab(localResourcePath);
    if (!prefab) return nullptr;
    RealtimeService& service = *RealtimeService::Instance;
    Vector3 offset{service.IsMasterClient() ? -1.0f : 1.0f, 0, 0};
    SceneObject* made = Create(prefab, position + offset, rotation);
    if (!made) return nullptr;
    made->KeepAcrossScenes();
    NetworkView* view = made->Get<NetworkView>();
    if (!view) {
        LogError("PhotonGameobjectSpawner->SpawnGameobject: The prefab must have a photonView ",
                 "component");
        made->Destroy();
        return nullptr;
    }
    if (view->ViewID == 0) view->SetViewID(NetworkView::AllocateViewID());
    view->InstantiationId = _nextInstanceId++;
    made->SetActive(activeFromStart);
    service.RaiseEvent(
        _spawnEventCode,
        Values{receiverResourcePath, position, rotation, view->ViewID, activeFromStart},
        {EventReceivers::Others, EventCaching::AddToRoomCache, view->ViewID});
    return made;
}

// Other clients may create only puppets, and only with view ids of their own.
void PhotonGameobjectSpawner::OnEvent(const RealtimeEvent& event) {
    if (event.Code != _spawnEventCode || GameSettings::SomePlayerAlreadyEnterRoom) return;
    auto* content = event.Content.As<Values>();
    LogInfo("PhotonGameobjectSpawner->OnEvent:", event.Code, " from ", event.Sender);
    if (!content || content->size() != 5 || !RemoteCalls::AreWellFormed(*content)) return;
    auto* path = (*content)[0].As<std::string>();
    auto* position = (*content)[1].As<Vector3>();
    auto* rotation = (*content)[2].As<Quaternion>();
    auto* id = (*content)[3].As<int64_t>();
    auto* isActive = (*content)[4].As<bool>();
    if (!path || !position || !rotation || !id || !isActive) return;
    if (NetworkView::CreatorOf(int(*id)) != event.Sender || NetworkView::Find(int(*id)))
        return LogWarning("Player ", event.Sender, " is not allowed to use the view ID ", *id);
    Template<> prefab = LoadPrefab(*path);
    if (!prefab) return;
    const SceneObject* original = Original(prefab);
    if (!original || !original->Get<FakePlayer>())
        return LogWarning("Player ", event.Sender,
                          " tried to spawn a template without FakePlayer: ", *path);

    SceneObject* made = Create(prefab, *position, *rotation);
    GameSettings::SomePlayerAlreadyEnterRoom = true;
    made->KeepAcrossScenes();
    made->Get<NetworkView>()->SetViewID(int(*id));
    made->SetActive(*isActive);
    OnRemoteSpawnGameobject.Raise(made);
}
