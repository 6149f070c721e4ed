// Creates an object here and, from another template, its counterpart on the other clients; both
// answer to the same view id. So each player's hero has a puppet elsewhere.
#pragma once

#include "engine/Event.h"
#include "engine/Math.h"
#include "engine/services/RealtimeService.h"

class SceneObject;

class PhotonGameobjectSpawner : public RealtimeListener {
public:
    static PhotonGameobjectSpawner Instance;  // hears the service from the first match on

    // The counterpart stands at the position, the own one beside it. Null when a template is
    // missing.
    SceneObject* SpawnGameObject(Vector3 position, Quaternion rotation,
                                 const std::string& localResourcePath,
                                 const std::string& receiverResourcePath, bool activeFromStart);

    Event<SceneObject*> OnRemoteSpawnGameobject;  // a counterpart that another client asked for

private:
    void OnEvent(const RealtimeEvent& event) override;
    int _nextInstanceId = 1;
};
