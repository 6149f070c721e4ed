#include "game/multiplayer/PhotonPool.h"

#include <algorithm>

#include "engine/Log.h"
#include "engine/Scenes.h"
#include "game/multiplayer/NetworkView.h"

DESCRIBE(PhotonPool, Component, _prefabs)

static std::vector<Template<>> templates;
static size_t searchedCount = 0;  // how many have been searched for further templates

void PhotonPool::RegisterTemplate(Template<> prefab) {
    if (prefab && std::ranges::find(templates, prefab) == templates.end())
        templates.push_back(prefab);
}

Template<> PhotonPool::Find(const std::string& name) {
    for (; searchedCount < templates.size(); ++searchedCount)
        for (const Template<>& referenced : TemplatesNamedBy(templates[searchedCount]))
            RegisterTemplate(referenced);
    for (const Template<>& prefab : templates) {
        const SceneObject* original = NameOf(prefab.entry) == name ? Original(prefab) : nullptr;
        if (original && original->GetInChildren<NetworkView>(true)) return prefab;
    }
    LogError("PhotonPool has no template \"", name, "\" with a NetworkView");
    return {};
}

void PhotonPool::OnCreate() {
    for (const Template<>& prefab : _prefabs) RegisterTemplate(prefab);
    object->KeepAcrossScenes();
}

void PhotonPool::OnFrame() {
    if (Scenes::ActiveName() == "MenuScene") object->Destroy();
}

void PhotonPool::OnDestroy() {
    templates.clear();
    searchedCount = 0;
}
