// No scene of the game uses this: holds the frame rate by rendering fewer pixels. The resolution
// steps down while the graphics card is too slow, and up again once frames have been on time for a
// while. Needs no setup, and survives scene changes.
#pragma once

#include "game/services/MonoAwakeSingleton.h"

struct PlatformSettings {
    std::string platform;  // the first record also serves platforms without one
    float minHeightScale = 1, minWidthScale = 0.5f;
    float heightScaleStep = 0.1f, widthScaleStep = 0.1f;
    float scaleUpTimer = 1;        // seconds on time before a step up
    int fpsDropTolerance = 10;     // steps down if more frames per second are missing
    int fpsIncreaseTolerance = 2;  // on time means that fewer than these are missing
    int numberOfTimings = 10;      // frames per measurement, and measurements in the average
};

class DynamicResolutionManager : public MonoAwakeSingletonDontDestroy<DynamicResolutionManager> {
public:
    void Initialize();
    void Tick();  // after each rendered frame
    void ShowResolution();
    void DumpResolution();  // drops to the lowest resolution at once
    double GetAverageFPS() const;
    const std::string& GetDebugString() const { return debugString; }

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    void CheckContent(ContentReport& report) const override;
    Routine ShowResolutions();
    void SetTarget(int frames);
    void RefreshAverage();
    void Step(float direction);
    void Resize();

    std::vector<PlatformSettings> platforms;
    PlatformSettings currentPlatform;
    std::vector<double> frametimings;  // seconds taken by the latest frames
    std::vector<double> averageFps;    // a ring buffer
    size_t averageFpsIndex = 0;
    int targetFrameRate = 60;
    float startDelay = 1, stepUpTimer = 1;
    float currentWidthScale = 1, currentHeightScale = 1;
    std::string debugString;  // the last resolution shown
    int lastFrameCount = 0;   // to notice newly rendered frames
    float passed = 0;         // seconds since the last tick
};
