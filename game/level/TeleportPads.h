// Pads that teleport the hero, each to the next one in its group.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Object.h"

class TeleportPortal;

class MiniPortal : public Component {  // pads with a cooldown; doesn't teleport by itself
protected:
    void OnFirstFrame() override;
    void OnFrame() override;

    std::vector<Ref<TeleportPortal>> _portals;  // in order; if empty, those below this object
    float _timer = 1, _resetTimer = 1;          // seconds until it can be used again
    bool _canTeleport = true;
};

class EventPortal : public MiniPortal {
public:
    void Teleport();
    int GetPortalIndex() const;  // of the pad nearest to the hero

private:
    Vector3 _portalOutEffectOffset;
};

class TeleportPortal : public Component {  // one pad
protected:
    void OnFirstFrame() override;
    void OnTriggerEnter(Collider* other) override;

private:
    Ref<EventPortal> _eventPortalParent;
    Ref<SceneObject> colored;  // the part that shows the pad's colour
    Color _colorEventTeleport = Color::FromHex(0x7CF5FF);
    Vector3 _portalInEffectOffset;
};
