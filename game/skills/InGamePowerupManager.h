// The timed power-ups that run on the hero now.
#pragma once

#include <memory>

#include "engine/Component.h"
#include "game/Enumerations.h"

class TimedPowerup;

class InGamePowerupManager : public Component {
public:
    void AddPowerup(std::shared_ptr<TimedPowerup> powerup);
    bool IsPowerupActive(InGamePowerup kind) const;

protected:
    void OnFrame() override;

private:
    std::vector<std::shared_ptr<TimedPowerup>> _inGamePowerups;
};
