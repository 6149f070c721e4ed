// Paths through a level, defined by objects in it. They are configured in the first frame; whatever
// follows a path waits for that, and then takes its positions.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

struct LinearPath {
    std::vector<Ref<SceneObject>> PathPoints;
    std::vector<Vector3> Positions;
    bool IsConfigured() const { return !Positions.empty(); }
};

class LinearPathCreator : public Component {
public:
    static inline Ref<LinearPathCreator> Instance;

    bool IsConfigured() const;  // whether all its paths are
    void ConfigurePath();
    const std::vector<Vector3>& GetPathPositions(int pathIndex) const;
    // Adds a path through these positions and returns its index. Creates this component if the
    // level has none.
    static int AddPath(const std::vector<Vector3>& positions);

protected:
    void OnCreate() override;
    void OnFirstFrame() override { ConfigurePath(); }

private:
    std::vector<LinearPath> _linearPaths;
};
