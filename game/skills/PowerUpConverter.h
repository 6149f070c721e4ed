// Knows the power-ups that can be chosen before a run, and what each does.
#pragma once

#include "engine/Component.h"
#include "engine/canvas/Sprites.h"
#include "game/Enumerations.h"

class PlayerBehavior;

struct PowerUpInfo {
    int ID = 0;  // its record in the backend's table
    PowerUps PowerUpEnum{};
    SpriteName PowerUpIcon;
};

class PowerUpConverter : public Component {
public:
    static inline Ref<PowerUpConverter> Instance;

    // Each does its work at once, and is seen once the hero is.
    void ActivatePowerUps(const std::vector<PowerUps>& kinds, PlayerBehavior& owner);
    static const PowerUpInfo* Find(int id);  // null for one that this game does not know

protected:
    void OnCreate() override;

private:
    Routine Show(std::vector<PowerUps> kinds, Ref<PlayerBehavior> owner) const;

    std::vector<PowerUpInfo> _powerUpInfos;
};
