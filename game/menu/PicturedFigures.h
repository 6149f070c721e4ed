// The figures that images of this page or popup show stand in the scene only while it can be seen.
#pragma once

#include "engine/Component.h"
#include "engine/Template.h"

class PicturedFigures : public Component {
protected:
    void OnFrame() override;
    void OnDisable() override;

private:
    Template<> prefab;  // stands at the scene's top
    Ref<SceneObject> figures;
};
