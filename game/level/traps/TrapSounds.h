// Sounds of traps, louder the nearer the hero is. A room full of equal traps sounds like the one
// that is nearest to him.
#pragma once

#include "engine/Component.h"
#include "engine/sound/Sound.h"

class FireTotemSC;
class SpikeMoving;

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

    void PlaySound(SpikeMoving* spike);

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    std::vector<Ref<SpikeMoving>> _spikeMoving;
    Ref<SpikeMoving> _spikeMovingSC;  // the first one: its warning time counts for all
};

// For a single trap.
class SpikeMovingSoundController : public Component {
public:
    void SpikeUpSound();
    void SpikeDownSound();

protected:
    void CheckContent(ContentReport& report) const override;

private:
    float _minDistance = 3, _maxDistance = 12;
};
