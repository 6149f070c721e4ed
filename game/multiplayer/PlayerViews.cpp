#include "game/multiplayer/PlayerViews.h"

#include "engine/SceneObject.h"
#include "game/combat/PlayerBehavior.h"
#include "game/multiplayer/FakePlayer.h"
#include "game/multiplayer/NetworkView.h"
#include "game/multiplayer/PlayerObservable.h"
#include "game/stage/ResourcesManager.h"

int GetViewId(const SceneObject* player) {
    const auto* behavior = player ? player->Get<PlayerBehavior>() : nullptr;
    return behavior && behavior->photonView ? behavior->photonView->ViewID : 0;
}

SceneObject* FindPlayerByViewId(int view) {
    if (!ResourcesManager::Instance) return nullptr;
    for (const Ref<PlayerObservable>& player : ResourcesManager::Instance->AllPlayers)
        if (player && player->photonView && player->photonView->ViewID == view)
            return player->object;
    return nullptr;
}

FakePlayer* FindPuppetByViewId(int view) {
    if (!ResourcesManager::Instance) return nullptr;
    for (const Ref<FakePlayer>& puppet : ResourcesManager::Instance->FakePlayers)
        if (puppet && puppet->photonView && puppet->photonView->ViewID == view) return puppet.Get();
    return nullptr;
}

SceneObject* FindPlayerByRemoteTag(const std::string& tag) {
    if (tag.empty() || !ResourcesManager::Instance) return nullptr;
    const char* ownTag = tag == "Player" ? "FakePlayer" : "Player";
    for (const Ref<PlayerObservable>& player : ResourcesManager::Instance->AllPlayers)
        if (player && player->object->tag == ownTag) return player->object;
    return nullptr;
}
