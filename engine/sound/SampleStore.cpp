#include "engine/sound/SampleStore.h"

#include <tuple>

#include "engine/Content.h"

using SampleKey = std::tuple<std::string, int, float>;
static std::map<SampleKey, std::shared_ptr<const Samples>> store;

static void ForgetSamples() {
    store.clear();
}

bool SampleStore::Has(const SoundItem& item, int variant, float pitch) {
    return store.contains({item.name, variant, pitch});
}

std::shared_ptr<const Samples> SampleStore::Get(const SoundItem& item, int variant, float pitch) {
    static const bool isListening = (Content::reloaded.Add(ForgetSamples), true);
    (void)isListening;
    std::shared_ptr<const Samples>& samples = store[{item.name, variant, pitch}];
    if (!samples) samples = Synthesise(pitch == 1 ? item : item.Tuned(pitch), variant);
    return samples;
}
