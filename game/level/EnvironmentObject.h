// Scenery that gives off dust, leaves or snow when the hero's shots hit it.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

class EnvironmentObject : public Component {
protected:
    void OnContactBegin(const Contact& contact) override;
    void OnTriggerEnter(Collider* other) override;
    void CheckContent(ContentReport& report) const override;

private:
    void ShowHit(Vector3 position, Vector3 direction) const;
    std::string environmentHitParticle;
};
