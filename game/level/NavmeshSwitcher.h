// No scene of the game uses these: levels with two navmeshes, one of their own and one for prefabs
// placed in them. Once the stage is cleared, only the one on the hero's side stays active.
#pragma once

#include <map>

#include "engine/Component.h"
#include "engine/Object.h"
#include "game/Enumerations.h"

class Drawable;
class NavArea;

class NavmeshSurfaceType : public Component {
public:
    Enumerations::NavmeshSurfaceType _navmeshSurface{};
    Ref<SceneObject> _navmeshSurfaceObject;

    Enumerations::NavmeshSurfaceType GetNavmeshType() const { return _navmeshSurface; }
    void TurnOn() { Turn(true); }
    void TurnOff() { Turn(false); }

private:
    void Turn(bool isOn);
};

class NavmeshSwitcher : public Component {
public:
    void Init();

protected:
    void OnFrame() override;

private:
    std::map<Enumerations::NavmeshSurfaceType, Ref<::NavmeshSurfaceType>> _navmeshSurfaceDictionary;
};

// Hides the blocks that only shape a level's navmesh.
class NavMeshModifierControl : public Component {
public:
    void EnableObjects() { SwitchModifiers(true); }
    void DisableObjects() { SwitchModifiers(false); }
    void EnableNavigationCubes() { ShowCubes(true); }
    void DisableNavigationCubes() { ShowCubes(false); }

protected:
    void OnFirstFrame() override;

private:
    void SwitchModifiers(bool isOn);
    void ShowCubes(bool isOn);
    std::vector<Ref<NavArea>> _allNavMeshModifiers;
    std::vector<Ref<Drawable>> _navigationCubes;
};
