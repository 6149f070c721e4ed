// Creates an object here and, from another template, its counterpart on the other clients; both
// have the same view id. This is how each player's hero gets a puppet on the other client.
#pragma once

#include "engine/Event.h"
#include "engine/Math.h"
#include "engine/services/RealtimeService.h"

class SceneObject;

class PhotonGameobjectSpawner : public RealtimeListener {
public:
    static PhotonGameobjectSpawner Instance;  // listens to the service from the first match on

    // The counterpart is placed at the position, the local object beside it. Returns null if the
    // local template is missing or has no NetworkView.
    SceneObject* SpawnGameObject(Vector3 position, Quaternion rotation,
                                 const std::string& localResourcePath,
                                 const std::string& receiverResourcePath, bool activeFromStart);

    Event<SceneObject*> OnRemoteSpawnGameobject;  // another client has requested a counterpart

private:
    void OnEvent(const RealtimeEvent& event) override;
    int _nextInstanceId = 1;
};
