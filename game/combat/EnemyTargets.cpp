#include "engine/Log.h"
#include "engine/SceneObject.h"
#include "engine/physics/Physics.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/Player.h"
#include "game/multiplayer/BotPartner.h"
#include "game/multiplayer/FakePlayer.h"
#include "game/multiplayer/PlayerObservable.h"
#include "game/stage/ResourcesManager.h"
#include "game/stage/TutorialRun.h"

static bool IsDown(const SceneObject& player) {
    if (auto* hero = player.Get<Player>()) return hero->PlayerDied;
    if (auto* bot = player.Get<BotPartner>()) return bot->FakeCoopPlayerDied;
    auto* partner = player.Get<FakePlayer>();
    return partner && partner->FakePlayerDied;
}

// Returns all players who aren't downed.
static std::vector<SceneObject*> Players() {
    std::vector<SceneObject*> players;
    if (ResourcesManager::Instance)
        for (auto& player : ResourcesManager::Instance->AllPlayers)
            if (player && !IsDown(*player->object)) players.push_back(player->object);
    return players;
}

static SceneObject* TutorialPartner() {
    TutorialRun* tutorial = TutorialRun::Present.Get();
    return tutorial && tutorial->Partner ? tutorial->Partner->object : nullptr;
}

// On a tie, the first one wins.
SceneObject* EnemyBehavior::Nearest(const std::vector<SceneObject*>& players) const {
    SceneObject* nearest = nullptr;
    float nearestDistance = 0;
    for (SceneObject* player : players) {
        float distance = Distance(object->Position(), player->Position());
        if (nearest && distance >= nearestDistance) continue;
        nearest = player;
        nearestDistance = distance;
    }
    return nearest;
}

SceneObject* EnemyBehavior::FindClosestPlayer() {
    std::vector<SceneObject*> players = Players();
    if (SceneObject* partner = TutorialPartner()) players.push_back(partner);
    _clossestPlayer = Nearest(players);
    return _clossestPlayer.Get();
}

void EnemyBehavior::SortByVisibility(bool withTutorialPartner) {
    _visiblePlayers.clear();
    _invisiblePlayers.clear();
    Vector3 place = object->Position();
    auto castRay = [&](SceneObject* player) {
        return Physics::Raycast(place + Vector3{0, 0.3f, 0}, player->Position() - place);
    };
    for (SceneObject* player : Players()) {
        auto hit = castRay(player);
        (hit && hit->collider->object == player ? _visiblePlayers : _invisiblePlayers)
            .push_back(player);
    }
    SceneObject* partner = withTutorialPartner ? TutorialPartner() : nullptr;
    if (!partner) return;
    if (auto hit = castRay(partner))
        (hit->collider->object == partner ? _visiblePlayers : _invisiblePlayers).push_back(partner);
}

SceneObject* EnemyBehavior::FindClosestVisiblePlayer() {
    SortByVisibility(true);
    _clossestPlayer = Nearest(_visiblePlayers.empty() ? _invisiblePlayers : _visiblePlayers);
    return _clossestPlayer.Get();
}

SceneObject* EnemyBehavior::FindClosestOnlyVisiblePlayer() {
    LogInfo("<color=blue>Enemy Name: ", object->name,
            " Collect Player in Resources Manager: ", Players().size(), "</color>");
    SortByVisibility(false);
    _clossestPlayer = Nearest(_visiblePlayers);
    return _clossestPlayer.Get();
}
