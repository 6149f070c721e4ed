// A power-up that affects the hero for some seconds. Several can run at once, even of the same
// kind; each takes back its own stat bonus when it ends.
#pragma once

#include <memory>

#include "engine/Object.h"
#include "engine/Template.h"
#include "engine/canvas/Sprites.h"
#include "game/Enumerations.h"

class Player;

struct InGamePowerupConfig {
    std::string Name;  // its sound is called "NAME_VoiceOver"
    InGamePowerup PowerupEnum{};
    SpriteName PowerupImage;
    float Timer = 0;          // seconds
    Template<> EffectPrefab;  // attached to the hero while it runs
};

class TimedPowerup {
public:
    static constexpr float HasteShots = 0.5f;  // extra shots per second

    static std::shared_ptr<TimedPowerup> Begin(const InGamePowerupConfig& config, Player& hero);
    virtual ~TimedPowerup() = default;

    void Update();
    InGamePowerup Kind() const { return kind; }
    bool IsOver() const { return remainingTime <= 0; }

protected:
    virtual void Activate() = 0;
    virtual void Deactivate() = 0;
    virtual void Tick() {}
    virtual bool IsPaused() const;
    virtual void RemoveEffect();

    Ref<Player> hero;
    Ref<SceneObject> effect;

private:
    void ShowRemainingTime();

    InGamePowerup kind{};
    float timer = 0, remainingTime = 0;
};
