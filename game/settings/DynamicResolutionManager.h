// No scene of the game uses this: holds the frame rate by painting fewer pixels, step by step down
// while the graphics card is too slow, and up again once pictures have come in time for a while.
// Works by itself wherever it stands, from then on in every scene.
#pragma once

#include "game/services/MonoAwakeSingleton.h"

struct PlatformSettings {
    std::string platform;  // the first record is for all that have none
    float minHeightScale = 1, minWidthScale = 0.5f;
    float heightScaleStep = 0.1f, widthScaleStep = 0.1f;
    float scaleUpTimer = 1;        // seconds in time before a step up
    int fpsDropTolerance = 10;     // a step down as soon as more pictures a second are missing
    int fpsIncreaseTolerance = 2;  // in time is who misses fewer than these
    int numberOfTimings = 10;      // pictures in a value, and values in the average
};

class DynamicResolutionManager : public MonoAwakeSingletonDontDestroy<DynamicResolutionManager> {
public:
    void Initialize();
    void Tick();  // after each picture
    void ShowResolution();
    void DumpResolution();  // at once as low as it may be
    double GetAverageFPS() const;
    const std::string& GetDebugString() const { return debugString; }

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    void CheckContent(ContentReport& report) const override;
    Routine ShowResolutions();
    void SetTarget(int pictures);
    void RefreshAverage();
    void Step(float direction);
    void Resize();

    std::vector<PlatformSettings> platforms;
    PlatformSettings currentPlatform;
    std::vector<double> frametimings;  // seconds of the latest pictures
    std::vector<double> averageFps;    // a ring
    size_t averageFpsIndex = 0;
    int targetFrameRate = 60;
    float startDelay = 1, stepUpTimer = 1;
    float currentWidthScale = 1, currentHeightScale = 1;
    std::string debugString;  // the resolution shown last
    int seen = 0;             // pictures
    float passed = 0;         // seconds since the last one
};
