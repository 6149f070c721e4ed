// Ways through a level, laid out by points that stand in it. Whoever follows one waits until it is
// configured, which happens in the first frame, and takes its positions.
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

    bool IsConfigured() const;  // all its paths are
    void ConfigurePath();
    const std::vector<Vector3>& GetPathPositions(int pathIndex) const;
    // One more path through these places, and its index. The level gets a builder if it has none.
    static int AddPath(const std::vector<Vector3>& places);

protected:
    void OnCreate() override;
    void OnFirstFrame() override { ConfigurePath(); }

private:
    std::vector<LinearPath> _linearPaths;
};
