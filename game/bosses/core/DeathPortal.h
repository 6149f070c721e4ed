// Removes bosses that leave no sinking wreck, then ends their stage.
#pragma once

#include "engine/Component.h"
#include "engine/Template.h"

class VizuPortal : public Component {
public:
    void SetVizu(Ref<SceneObject> vizu) { _vizu = vizu; }
    void DestroyVizu();  // animation event

private:
    Ref<SceneObject> _vizu;  // the dead boss or its wreck
};

// Call this at the end of a boss's death, if it leaves no sinking wreck. The portal's clip starts
// the coin fountain and removes `dead`. The victory text appears without it.
void OpenDeathPortal(const Template<>& portal, SceneObject& dead, Vector3 position);

// A wreck that is taken away by such a portal.
class VizuDestroyed : public Component {
public:
    void PortalOn();  // animation event

private:
    Routine OpenPortal();

    Template<> Portal;
    Ref<SceneObject> SpawnPos;
    float Timer = 1;  // seconds
    bool _animOnce = false;
};
