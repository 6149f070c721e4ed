// Before anything else is shown: takes the picture's stored quality. A first start has none, and so
// leads to the stage in which the machine is measured.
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

// Begins with the finest preset, and takes the first one that this machine draws fast enough.
class BenchmarkDataGather : public Component {
protected:
    void OnFirstFrame() override { StartRoutine(BenchmarkCoroutine()); }
    void OnDisable() override;

private:
    Routine BenchmarkCoroutine();

    float SecondsPerPreset = 2.5f;
    float SecondsToSettle = 0.25f;  // the first pictures of a preset prepare much
    Ref<Image> bar;
};
