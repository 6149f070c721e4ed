#include "game/multiplayer/PlayerObservable.h"

#include "engine/SceneObject.h"
#include "game/combat/PlayerBehavior.h"
#include "game/multiplayer/NetworkView.h"
#include "game/services/PrefabManager.h"

DESCRIBE(PlayerObservable, Component)

void PlayerObservable::OnCreate() {
    photonView = object->Get<NetworkView>();
}

void PlayerObservable::OnFirstFrame() {
    PlayerBehavior* player = object->Get<PlayerBehavior>();
    if (player && PrefabManager::Instance)
        PrefabManager::Instance->InstantiateHealthBarGreen(*player);
}
