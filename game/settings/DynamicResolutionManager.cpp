#include "game/settings/DynamicResolutionManager.h"

#include <cmath>
#include <numeric>

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Log.h"
#include "engine/Screen.h"
#include "engine/rendering/FrameTimer.h"
#include "engine/rendering/RenderSettings.h"
#include "game/platform/TorvaneNative.h"

DESCRIBE(PlatformSettings, void, platform, minHeightScale, minWidthScale, heightScaleStep,
         widthScaleStep, scaleUpTimer, fpsDropTolerance, fpsIncreaseTolerance, numberOfTimings)
DESCRIBE(DynamicResolutionManager, Component, platforms)

void DynamicResolutionManager::CheckContent(ContentReport& report) const {
    for (const PlatformSettings& settings : platforms)
        report.Check(settings.numberOfTimings > 0, "numberOfTimings must be above 0");
}

void DynamicResolutionManager::OnFirstFrame() {
    Initialize();
    StartRoutine(ShowResolutions());
}

void DynamicResolutionManager::Initialize() {
    if (platforms.empty()) platforms.emplace_back();
    auto own = std::ranges::find(platforms, TorvaneNative::Native::GetPlatformName(),
                                 &PlatformSettings::platform);
    currentPlatform = own != platforms.end() ? *own : platforms.front();
    averageFps.resize(size_t(currentPlatform.numberOfTimings));
    SetTarget(FrameRate());
    FrameTimer::Start();
}

void DynamicResolutionManager::OnDestroy() {
    if (Instance != this) return;
    FrameTimer::isOn = false;
    RenderSettings::detail = {1, 1};
}

void DynamicResolutionManager::SetTarget(int frames) {
    targetFrameRate = frames;
    std::ranges::fill(averageFps, frames);
}

double DynamicResolutionManager::GetAverageFPS() const {
    double sum = std::accumulate(averageFps.begin(), averageFps.end(), 0.0);
    return sum / double(averageFps.size());
}

// Game steps may pass without a new frame being drawn.
void DynamicResolutionManager::OnFrame() {
    passed += UnscaledFrameTime();
    if (std::exchange(lastFrameCount, FrameTimer::frames) == FrameTimer::frames) return;
    Tick();
    passed = 0;
    if (FrameRate() > targetFrameRate) SetTarget(FrameRate());
}

void DynamicResolutionManager::Tick() {
    if (startDelay > 0) {
        startDelay -= passed;
        return;
    }
    const FrameTimer::Timing& last = FrameTimer::last;
    if (frametimings.size() == averageFps.size()) frametimings.erase(frametimings.begin());
    frametimings.push_back(last.seconds);

    // Fewer pixels only help if the graphics card is the bottleneck, not the commands sent to it.
    bool isGpuBound = last.drawing > last.seconds / 2;
    if (isGpuBound) RefreshAverage();
    if (isGpuBound && GetAverageFPS() < targetFrameRate - currentPlatform.fpsDropTolerance) {
        stepUpTimer = currentPlatform.scaleUpTimer;
        return Step(-1);
    }
    if (GetAverageFPS() <= targetFrameRate - currentPlatform.fpsIncreaseTolerance) return;
    stepUpTimer -= passed;
    if (stepUpTimer > 0) return;
    stepUpTimer = currentPlatform.scaleUpTimer;
    Step(1);
}

void DynamicResolutionManager::RefreshAverage() {
    double sum = std::accumulate(frametimings.begin(), frametimings.end(), 0.0);
    if (sum > 0) averageFps[averageFpsIndex] = double(frametimings.size()) / sum;
    averageFpsIndex = (averageFpsIndex + 1) % averageFps.size();
}

void DynamicResolutionManager::Step(float direction) {
    currentWidthScale += direction * currentPlatform.widthScaleStep;
    currentHeightScale += direction * currentPlatform.heightScaleStep;
    Resize();
}

void DynamicResolutionManager::DumpResolution() {
    currentWidthScale = currentPlatform.minWidthScale;
    currentHeightScale = currentPlatform.minHeightScale;
    stepUpTimer = currentPlatform.scaleUpTimer;
    Resize();
}

void DynamicResolutionManager::Resize() {
    currentWidthScale = std::clamp(currentWidthScale, currentPlatform.minWidthScale, 1.0f);
    currentHeightScale = std::clamp(currentHeightScale, currentPlatform.minHeightScale, 1.0f);
    auto roundToThousandths = [](float scale) { return std::nearbyint(scale * 1000) / 1000; };
    RenderSettings::detail = {roundToThousandths(currentWidthScale),
                              roundToThousandths(currentHeightScale)};
}

void DynamicResolutionManager::ShowResolution() {
    Vector2 pixels = Screen::Size() * Screen::PixelsPerPoint();
    debugString = Text(std::lround(currentWidthScale * pixels.x), "x",
                       std::lround(currentHeightScale * pixels.y));
    LogError(debugString);  // logged as an error, so that every build shows it
}

Routine DynamicResolutionManager::ShowResolutions() {
    while (true) {
        ShowResolution();
        co_await Seconds(4);
    }
}
