// Keeps the samples of the sounds played so far, so that each is synthesised only once.
#pragma once

#include "engine/sound/SoundItem.h"
#include "engine/sound/Synthesis.h"

class SampleStore {
public:
    // `pitch` is for instruments: their notes have the same length at every pitch.
    static std::shared_ptr<const Samples> Get(const SoundItem& item, int variant = 0,
                                              float pitch = 1);
    static bool Has(const SoundItem& item, int variant = 0, float pitch = 1);
};
