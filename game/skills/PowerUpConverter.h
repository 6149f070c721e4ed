// The power-ups that can be chosen before a run, and what each of them does.
#pragma once

#include "engine/Component.h"
#include "engine/canvas/Sprites.h"
#include "game/Enumerations.h"

class PlayerBehavior;

struct PowerUpInfo {
    int ID = 0;  // its key in the backend's table
    PowerUps PowerUpEnum{};
    SpriteName PowerUpIcon;
};

class PowerUpConverter : public Component {
public:
    static inline Ref<PowerUpConverter> Instance;

    // Applies them at once, and shows them as soon as the stage isn't paused.
    void ActivatePowerUps(const std::vector<PowerUps>& kinds, PlayerBehavior& owner);
    static const PowerUpInfo* Find(int id);  // null if this version doesn't know it

protected:
    void OnCreate() override;

private:
    Routine Show(std::vector<PowerUps> kinds, Ref<PlayerBehavior> owner) const;

    std::vector<PowerUpInfo> _powerUpInfos;
};
