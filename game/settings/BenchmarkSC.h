// No scene of the game uses this: an older benchmark, measured during a fight. Its result is kept
// in a separate file, which the next start reads.
#pragma once

#include "game/services/MonoAwakeSingleton.h"

class Label;

struct BenchmarkData {
    int SelectedQualitySettings = 0;  // as in the menu
    int Framerate = 60;
    bool ColorAdjustment = true, LiftGammaGain = true, ShadowMidstonesHighlight = true;
    bool Vignette = true, Bloom = true;
};

class BenchmarkSC : public MonoAwakeSingletonDontDestroy<BenchmarkSC> {
public:
    bool BenchmarkActive = false;  // until there is a result

    void DeleteBenchmark();  // also lets the hero deal damage again
    void CanvasOn() { ShowCanvas(true); }
    void CanvasOff() { ShowCanvas(false); }

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    static void ShowCanvas(bool isShown);
    void OnSceneLoaded(const std::string& scene);
    Routine Measure();
    Routine CountFrames();
    void ReportResult(int quality);
    Routine LeaveFor(std::string scene);

    Ref<Label> SoftwareText, TestText;
    float volume = 1;  // before the benchmark, which is muted
};
