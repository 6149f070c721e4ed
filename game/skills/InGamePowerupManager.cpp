#include "game/skills/InGamePowerupManager.h"

#include "engine/Describe.h"
#include "game/skills/TimedPowerup.h"

DESCRIBE(InGamePowerupManager, Component)

void InGamePowerupManager::AddPowerup(std::shared_ptr<TimedPowerup> powerup) {
    if (powerup) _inGamePowerups.push_back(std::move(powerup));
}

int InGamePowerupManager::CountPowerups(InGamePowerup kind) const {
    return int(std::ranges::count(_inGamePowerups, kind, &TimedPowerup::Kind));
}

void InGamePowerupManager::OnFrame() {
    for (auto& powerup : _inGamePowerups) powerup->Update();
    std::erase_if(_inGamePowerups, [](auto& powerup) { return powerup->IsOver(); });
}
