#include "game/level/PathBuilders.h"

#include <algorithm>

#include "engine/Log.h"
#include "engine/Scenes.h"

DESCRIBE(LinearPath, void, PathPoints)
DESCRIBE(LinearPathCreator, Component, _linearPaths)

void LinearPathCreator::OnCreate() {
    if (!Instance) Instance = this;
}

bool LinearPathCreator::IsConfigured() const {
    return std::ranges::all_of(_linearPaths, &LinearPath::IsConfigured);
}

void LinearPathCreator::ConfigurePath() {
    for (LinearPath& path : _linearPaths) {
        path.Positions.clear();
        for (const Ref<SceneObject>& point : path.PathPoints)
            path.Positions.push_back(point->Position());
    }
}

const std::vector<Vector3>& LinearPathCreator::GetPathPositions(int pathIndex) const {
    static const std::vector<Vector3> none;
    if (pathIndex >= 0 && pathIndex < int(_linearPaths.size()))
        return _linearPaths[size_t(pathIndex)].Positions;
    LogError("Invalid index exception, returning empty list");
    return none;
}

int LinearPathCreator::AddPath(const std::vector<Vector3>& positions) {
    if (!Instance) Scenes::NewObject("Paths")->Add<LinearPathCreator>();
    LinearPath path;
    for (Vector3 position : positions) {
        path.PathPoints.push_back(Scenes::NewObject("Point", Instance->object));
        path.PathPoints.back()->SetPosition(position);
    }
    Instance->_linearPaths.push_back(path);
    if (Instance->HasStarted()) Instance->ConfigurePath();
    return int(Instance->_linearPaths.size()) - 1;
}
