#include "engine/sound/Reverb.h"

Reverb::Reverb() {
    constexpr std::array lengths{1433, 1867, 2251, 2909};
    for (size_t i = 0; i < echoes.size(); ++i) echoes[i].resize(lengths[i]);
}

void Reverb::Add(const float* input, float* stereo, int frames) {
    constexpr float Feedback = 0.8f, Dullness = 0.35f;
    for (int frame = 0; frame < frames; ++frame) {
        std::array<float, 4> heard;
        float sum = 0;
        for (size_t i = 0; i < 4; ++i) {
            dull[i] += (1 - Dullness) * (echoes[i][at[i]] - dull[i]);
            heard[i] = dull[i];
            sum += heard[i];
        }
        for (size_t i = 0; i < 4; ++i) {
            // Each echo is fed by the others: half the sum minus itself preserves the energy.
            echoes[i][at[i]] = input[frame] + Feedback * (sum / 2 - heard[i]) + 1e-18f;
            if (++at[i] == echoes[i].size()) at[i] = 0;
        }
        stereo[2 * frame] += heard[0] + 0.5f * (heard[2] - heard[3]);
        stereo[2 * frame + 1] += heard[1] + 0.5f * (heard[3] - heard[2]);
    }
}
