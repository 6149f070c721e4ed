#include "game/stage/ResourcesManager.h"

#include "engine/Scenes.h"
#include "engine/canvas/Rect.h"
#include "game/GameSettings.h"
#include "game/multiplayer/FakePlayer.h"
#include "game/multiplayer/MPMatch.h"
#include "game/multiplayer/PlayerObservable.h"

DESCRIBE(ResourcesManager, Component, DiamondsIcon, DiamondsBackground, HealIcon, PlayerMine)

void ResourcesManager::OnCreate() {
    if (Instance) return object->Destroy();
    Instance = this;
    object->KeepAcrossScenes();
}

void ResourcesManager::OnFirstFrame() {
    if (SceneObject* match = GameSettings::IsSinglePlayer() ? nullptr : Scenes::Find("MPMatch"))
        MPMatch = match->Get<class MPMatch>();
    StartRoutine(FindPlayers());
}

Routine ResourcesManager::FindPlayers() {
    for (AllPlayers.clear(); AllPlayers.empty();) {
        for (PlayerObservable* player : Scenes::FindAll<PlayerObservable>())
            AllPlayers.push_back(player);
        if (AllPlayers.empty()) co_await NextFrame();
    }
    if (GameSettings::IsSinglePlayer()) co_return;
    FakePlayers.clear();
    for (auto& player : AllPlayers)
        if (player->object->tag == "FakePlayer")
            FakePlayers.push_back(player->object->Get<FakePlayer>());
}

void ResourcesManager::OnFrame() {
    std::erase_if(AllPlayers, [](auto& player) { return !player; });
}

bool ResourcesManager::IsPartnerDead() {
    return Instance &&
           std::any_of(Instance->FakePlayers.begin(), Instance->FakePlayers.end(),
                       [](auto& partner) { return partner && partner->FakePlayerDied; });
}

Rect* ResourcesManager::HealthBarParent() {
    if (!_healthBarParent)
        if (SceneObject* layer = Scenes::Find("HealthBarParent"))
            _healthBarParent = Rect::Of(*layer);
    return _healthBarParent.Get();
}
