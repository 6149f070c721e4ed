// No scene of the game uses this: sounds for a single trap, played by animation events.
#include "engine/Content.h"
#include "engine/sound/Sound.h"
#include "game/level/traps/TrapSounds.h"

class SpikeMovingSoundController : public Component {
public:
    void SpikeUpSound();
    void SpikeDownSound();

protected:
    void CheckContent(ContentReport& report) const override;

private:
    float _minDistance = 3, _maxDistance = 12;
};

DESCRIBE(SpikeMovingSoundController, Component, _minDistance, _maxDistance, SpikeUpSound,
         SpikeDownSound)

void SpikeMovingSoundController::SpikeUpSound() {
    Sound::Play("Spikes_Up", VolumeNearHero(*this, _minDistance, _maxDistance));
}

void SpikeMovingSoundController::SpikeDownSound() {
    Sound::Play("Spikes_Down", VolumeNearHero(*this, _minDistance, _maxDistance));
}

void SpikeMovingSoundController::CheckContent(ContentReport& report) const {
    report.Check(_maxDistance > _minDistance, "_maxDistance must be above _minDistance");
}
