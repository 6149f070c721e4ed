// A power-up that runs on the hero for some seconds. Several may run at once, also of one kind:
// each takes back its own share when its time is over.
#pragma once

#include <memory>

#include "engine/Object.h"
#include "engine/Template.h"
#include "engine/canvas/Sprites.h"
#include "game/Enumerations.h"

class Player;

struct InGamePowerupConfig {
    std::string Name;  // flashes in the picture; a sound "..._VoiceOver" goes with it
    InGamePowerup PowerupEnum{};
    SpriteName PowerupImage;
    float Timer = 0;          // seconds
    Template<> EffectPrefab;  // worn by the hero meanwhile
};

class TimedPowerup {
public:
    static constexpr float HasteShots = 0.5f;  // more in a second

    static std::shared_ptr<TimedPowerup> Begin(const InGamePowerupConfig& config, Player& hero);
    virtual ~TimedPowerup() = default;

    void Update();
    InGamePowerup Kind() const { return kind; }
    bool IsOver() const { return remainingTime <= 0; }

protected:
    virtual void Activate() = 0;
    virtual void Deactivate() = 0;
    virtual void Tick() {}
    virtual bool IsHeld() const;
    virtual void TakeOffEffect();

    Ref<Player> hero;
    Ref<SceneObject> effect;

private:
    void WarnOfEnd();

    InGamePowerup kind{};
    float timer = 0, remainingTime = 0;
};
