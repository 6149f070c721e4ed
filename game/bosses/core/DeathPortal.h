// What takes away bosses that leave no wreck which sinks, and lets their stage end.
#pragma once

#include "engine/Template.h"

class VizuPortal : public Component {
public:
    void SetVizu(Ref<SceneObject> vizu) { _vizu = vizu; }
    void DestroyVizu();  // told by its clip

private:
    Ref<SceneObject> _vizu;  // the dead boss or its wreck
};

// All that such a boss does at the end of its death: coins spring up there a second later, and the
// words of a beaten boss come by themselves.
void OpenDeathPortal(const Template<>& portal, SceneObject& dead, Vector3 place);

// A wreck above which such a portal opens.
class VizuDestroyed : public Component {
public:
    void PortalOn();  // told by its clip

private:
    Routine OpenPortal();

    Template<> Portal;
    Ref<SceneObject> SpawnPos;
    float Timer = 1;  // seconds
    bool _animOnce = false;
};
