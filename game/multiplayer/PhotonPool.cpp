#include "game/multiplayer/PhotonPool.h"

#include <map>

#include "engine/Log.h"
#include "engine/Scenes.h"

DESCRIBE(PhotonPool, Component, _prefabs)

static std::map<std::string, Template<>> known;

void PhotonPool::Know(Template<> prefab) {
    known.emplace(NameOf(prefab.entry), prefab);
}

Template<> PhotonPool::Find(const std::string& name) {
    auto found = known.find(name);
    if (found != known.end()) return found->second;
    LogError("No PhotonPool of this level has \"", name, "\"");
    return {};
}

void PhotonPool::OnCreate() {
    for (const Template<>& prefab : _prefabs) Know(prefab);
    object->KeepAcrossScenes();
}

void PhotonPool::OnFrame() {
    if (Scenes::ActiveName() == "MenuScene") object->Destroy();
}

void PhotonPool::OnDestroy() {
    known.clear();
}
