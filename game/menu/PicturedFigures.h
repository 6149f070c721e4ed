// The 3D figures shown in the images of this page or popup. They exist only while it is visible.
#pragma once

#include "engine/Component.h"
#include "engine/Template.h"

class PicturedFigures : public Component {
protected:
    void OnFrame() override;
    void OnDisable() override;

private:
    Template<> prefab;  // becomes a root object of the scene
    Ref<SceneObject> figures;
};
