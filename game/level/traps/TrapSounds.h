// Sounds of traps, louder the nearer the hero is. A room full of equal traps sounds like the one
// that is nearest to him.
#pragma once

#include "engine/Component.h"
#include "engine/sound/Sound.h"

class FireTotemSC;
class SpikeMoving;

// How loud a trap is: whole up to the first distance from the hero, and silent from the second on.
float VolumeNearHero(const Component& trap, float full, float silent);

class FireSoundController : public Component {
public:
    static inline Ref<FireSoundController> Instance;
    float MinDistance = 3, MaxDistance = 12;

    void PlayFireAllTimeSound(FireTotemSC* totem);  // every frame that it looks after its fire
    void PlayFireOnOff(float timer);                // a small flame starts

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnDestroy() override;
    void CheckContent(ContentReport& report) const override;

private:
    std::vector<Ref<FireTotemSC>> _fireTotem;
    SoundHandle fireSoundObject;  // the one loop of all that burn without pause
};

class SpikeSoundController : public Component {
public:
    static inline Ref<SpikeSoundController> Instance;
    float MinDistance = 3, MaxDistance = 12;

    void PlaySound(SpikeMoving* spike);  // it begins to come out, or to sink

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    int Order() const override { return 10; }  // once the room has all its spikes
    std::vector<Ref<SpikeMoving>> _spikeMoving;
    Ref<SpikeMoving> _spikeMovingSC;  // the first one: its warning time counts for all
};
