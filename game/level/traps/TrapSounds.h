// Trap sounds, which get louder as the hero gets closer. Of many traps of the same kind, only the
// nearest is heard.
#pragma once

#include "engine/Component.h"
#include "engine/sound/Sound.h"

class FireTotemSC;
class SpikeMoving;

// The volume of a trap: full up to the first distance from the hero, and silent from the second.
float VolumeNearHero(const Component& trap, float full, float silent);

class FireSoundController : public Component {
public:
    static inline Ref<FireSoundController> Instance;
    float MinDistance = 3, MaxDistance = 12;

    void PlayFireAllTimeSound(FireTotemSC* totem);  // in every frame, if it always burns
    void PlayFireOnOff(float timer);                // when small flames start

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnDestroy() override;
    void CheckContent(ContentReport& report) const override;

private:
    std::vector<Ref<FireTotemSC>> _fireTotem;
    SoundHandle fireSoundObject;  // one loop for all totems that always burn
};

class SpikeSoundController : public Component {
public:
    static inline Ref<SpikeSoundController> Instance;
    float MinDistance = 3, MaxDistance = 12;

    void PlaySound(SpikeMoving* spike);  // when it starts to rise or to sink

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    int Order() const override { return 10; }  // once the room has all its spikes
    std::vector<Ref<SpikeMoving>> _spikeMoving;
    Ref<SpikeMoving> _spikeMovingSC;  // the first one, whose warning time is used for all
};
