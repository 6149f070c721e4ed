#include "game/multiplayer/PhotonPool.h"

#include <algorithm>

#include "engine/Log.h"
#include "engine/Scenes.h"
#include "game/multiplayer/NetworkView.h"

DESCRIBE(PhotonPool, Component, _prefabs)

static std::vector<Template<>> known;
static size_t followed = 0;  // how many have been searched for further templates

void PhotonPool::Know(Template<> prefab) {
    if (prefab && std::ranges::find(known, prefab) == known.end()) known.push_back(prefab);
}

Template<> PhotonPool::Find(const std::string& name) {
    for (; followed < known.size(); ++followed)
        for (const Template<>& brought : TemplatesNamedBy(known[followed])) Know(brought);
    for (const Template<>& prefab : known) {
        const SceneObject* original = NameOf(prefab.entry) == name ? Original(prefab) : nullptr;
        if (original && original->GetInChildren<NetworkView>(true)) return prefab;
    }
    LogError("PhotonPool has no template \"", name, "\" with a NetworkView");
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
    followed = 0;
}
