// Applies the stored graphics quality before anything else is shown. On a first start there is
// none, so the benchmark stage opens to measure the device.
#pragma once

#include "engine/Component.h"

class Image;

class BenchmarkQualityControll : public Component {
public:
    static void SaveAndContinue(int qualityLevel);

protected:
    void OnFirstFrame() override;

private:
    Routine ChangeSplashImageCoroutine();
};

// Starts with the highest preset, and settles on the first that the device runs fast enough.
class BenchmarkDataGather : public Component {
protected:
    void OnFirstFrame() override { StartRoutine(BenchmarkCoroutine()); }
    void OnDisable() override;

private:
    Routine BenchmarkCoroutine();

    float SecondsPerPreset = 2.5f;
    float SecondsToSettle = 0.25f;  // not measured, because a preset's first frames are slow
    Ref<Image> bar;
};
