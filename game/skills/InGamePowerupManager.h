// The timed power-ups that are active on the hero.
#pragma once

#include <memory>

#include "engine/Component.h"
#include "game/Enumerations.h"

class TimedPowerup;

class InGamePowerupManager : public Component {
public:
    void AddPowerup(std::shared_ptr<TimedPowerup> powerup);
    int CountPowerups(InGamePowerup kind) const;
    bool IsPowerupActive(InGamePowerup kind) const { return CountPowerups(kind) > 0; }

protected:
    void OnFrame() override;

private:
    std::vector<std::shared_ptr<TimedPowerup>> _inGamePowerups;
};
