// Creates the canvas of a run and, in its last level, that of the victory screen.
#pragma once

#include "engine/Component.h"
#include "engine/Template.h"

class Camera;

class CanvasController : public Component {
public:
    static inline Ref<CanvasController> Instance;
    Ref<Camera> VictoryScreenCamera;

    void InstantiateCanvas();
    void InstantiateVictoryScreenCanvas();

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void OnSceneWasLoaded(const std::string& scene);

    Template<> _victoryScreenCanvasPrefab, _victoryScreenCameraPrefab;
};
