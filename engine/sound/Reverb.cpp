#include "engine/sound/Reverb.h"

Reverb::Reverb() {
    constexpr std::array lengths{1433, 1867, 2251, 2909};
    for (size_t i = 0; i < delayLines.size(); ++i) delayLines[i].resize(lengths[i]);
}

void Reverb::Add(const float* input, float* stereo, int frames) {
    constexpr float Feedback = 0.8f, Damping = 0.35f;
    for (int frame = 0; frame < frames; ++frame) {
        std::array<float, 4> outputs;
        float sum = 0;
        for (size_t i = 0; i < 4; ++i) {
            filtered[i] += (1 - Damping) * (delayLines[i][positions[i]] - filtered[i]);
            outputs[i] = filtered[i];
            sum += outputs[i];
        }
        for (size_t i = 0; i < 4; ++i) {
            // Each delay line is fed by the others: half the sum minus itself preserves the energy.
            // The tiny constant avoids denormal numbers, which are slow to compute with.
            delayLines[i][positions[i]] = input[frame] + Feedback * (sum / 2 - outputs[i]) + 1e-18f;
            if (++positions[i] == delayLines[i].size()) positions[i] = 0;
        }
        stereo[2 * frame] += outputs[0] + 0.5f * (outputs[2] - outputs[3]);
        stereo[2 * frame + 1] += outputs[1] + 0.5f * (outputs[3] - outputs[2]);
    }
}
