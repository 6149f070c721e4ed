// A power-up in a level, which flies to the hero once he is near.
#pragma once

#include "engine/Component.h"
#include "game/Enumerations.h"

class InGamePowerupPrefab : public Component {
protected:
    void OnFrame() override;
    void OnTriggerEnter(Collider* other) override;

private:
    InGamePowerup PowerupEnum{};
};
