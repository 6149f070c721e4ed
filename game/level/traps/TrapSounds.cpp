#include "game/level/traps/TrapSounds.h"

#include "engine/Content.h"
#include "game/combat/Player.h"
#include "game/level/traps/FireTotemSC.h"
#include "game/level/traps/Spikes.h"

DESCRIBE(FireSoundController, Component, MinDistance, MaxDistance, PlayFireOnOff)
DESCRIBE(SpikeSoundController, Component, MinDistance, MaxDistance)

static float DistanceToHero(const Component* trap) {
    return Distance(trap->object->Position(), Player::Instance->object->Position());
}

float VolumeNearHero(const Component& trap, float full, float silent) {
    return 1 - std::clamp((DistanceToHero(&trap) - full) / (silent - full), 0.0f, 1.0f);
}

static void CheckRange(ContentReport& report, float full, float silent) {
    report.Check(silent > full, "MaxDistance must be above MinDistance");
}

template <class Trap>
static bool IsNearest(const std::vector<Ref<Trap>>& traps, Trap* trap) {
    if (std::ranges::find(traps, Ref<Trap>(trap)) == traps.end()) return false;
    float distance = DistanceToHero(trap);
    return std::ranges::none_of(traps, [&](const Ref<Trap>& other) {
        return other && DistanceToHero(other.Get()) < distance;
    });
}

template <class Trap>
static std::vector<Ref<Trap>> Collect(SceneObject* root) {
    std::vector<Trap*> found = root->GetAllInChildren<Trap>();
    return {found.begin(), found.end()};
}

void FireSoundController::OnCreate() {
    if (!Instance) Instance = this;
}

void FireSoundController::OnFirstFrame() {
    _fireTotem = Collect<FireTotemSC>(object);
    bool burns = std::ranges::any_of(_fireTotem, [](auto& totem) { return totem->AllTimeFire; });
    if (burns) fireSoundObject = Sound::Play("FlameLoop");
}

void FireSoundController::OnDestroy() {
    fireSoundObject.Stop(0.3f);
}

void FireSoundController::PlayFireAllTimeSound(FireTotemSC* totem) {
    if (!Player::Instance || !IsNearest(_fireTotem, totem)) return;
    float volume = VolumeNearHero(*totem, MinDistance, MaxDistance);
    if (totem->AllTimeFire && !fireSoundObject) fireSoundObject = Sound::Play("FlameLoop");
    if (totem->IsFiring()) return;
    if (totem->AllTimeFire)
        fireSoundObject.SetVolume(volume);
    else
        Sound::Play("Flame", volume);
}

void FireSoundController::PlayFireOnOff(float) {
    Sound::Play("Flame");
}

void FireSoundController::CheckContent(ContentReport& report) const {
    CheckRange(report, MinDistance, MaxDistance);
}

void SpikeSoundController::OnCreate() {
    if (!Instance) Instance = this;
}

void SpikeSoundController::OnFirstFrame() {
    _spikeMoving = Collect<SpikeMoving>(object);
    if (!_spikeMoving.empty()) _spikeMovingSC = _spikeMoving.front();
}

void SpikeSoundController::PlaySound(SpikeMoving* spike) {
    if (!Player::Instance || !IsNearest(_spikeMoving, spike)) return;
    float volume = VolumeNearHero(*spike, MinDistance, MaxDistance);
    const char* name = spike->IsUp() ? "Spikes_Down" : "Spikes_Up";
    Sound::SetBaseVolume(name, volume);
    float warning = _spikeMovingSC ? _spikeMovingSC->TimeToShowSpikes : 0;
    Sound::Play(name, volume, spike->IsUp() ? 0 : warning + 0.1f);
}

void SpikeSoundController::CheckContent(ContentReport& report) const {
    CheckRange(report, MinDistance, MaxDistance);
}
