#include "game/level/NavmeshSwitcher.h"

#include "engine/Scenes.h"
#include "engine/navigation/Navigation.h"
#include "engine/rendering/Drawable.h"
#include "game/combat/Player.h"
#include "game/stage/GameControl.h"

DESCRIBE(::NavmeshSurfaceType, Component, _navmeshSurface, _navmeshSurfaceObject)
DESCRIBE(NavmeshSwitcher, Component)
DESCRIBE(NavMeshModifierControl, Component)

void ::NavmeshSurfaceType::Turn(bool isOn) {
    if (_navmeshSurfaceObject) _navmeshSurfaceObject->SetActive(isOn);
}

void NavmeshSwitcher::Init() {
    _navmeshSurfaceDictionary.clear();
    for (auto* surface : Scenes::FindAll<::NavmeshSurfaceType>())
        _navmeshSurfaceDictionary[surface->GetNavmeshType()] = surface;
}

void NavmeshSwitcher::OnFrame() {
    const GameControl* stage = GameControl::Instance.Get();
    if (_navmeshSurfaceDictionary.size() != 2 || !stage || !stage->IsStageFinished() ||
        !Player::Instance)
        return;
    bool isBeyond = Player::Instance->object->Position().z > object->Position().z;
    for (auto& [kind, surface] : _navmeshSurfaceDictionary) {
        if (!surface) continue;
        bool isPrefab = kind == Enumerations::NavmeshSurfaceType::Prefab;
        isPrefab == isBeyond ? surface->TurnOn() : surface->TurnOff();
    }
}

void NavMeshModifierControl::OnFirstFrame() {
    for (NavArea* modifier : Scenes::FindAll<NavArea>()) _allNavMeshModifiers.push_back(modifier);
    for (SceneObject* cube : Scenes::FindAllByTag("NavigationCube"))
        if (Drawable* shown = cube->Get<Drawable>()) _navigationCubes.push_back(shown);
    DisableNavigationCubes();
}

void NavMeshModifierControl::SwitchModifiers(bool isOn) {
    for (auto& modifier : _allNavMeshModifiers)
        if (modifier) modifier->SetEnabled(isOn);
}

void NavMeshModifierControl::ShowCubes(bool isOn) {
    for (auto& cube : _navigationCubes)
        if (cube) cube->SetEnabled(isOn);
}
