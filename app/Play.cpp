#include "app/Play.h"

#include <algorithm>
#include <chrono>
#include <thread>

#include "app/Options.h"
#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Developer.h"
#include "engine/Frame.h"
#include "engine/Scenes.h"
#include "engine/rendering/Window.h"
#include "engine/services/NotificationService.h"
#include "engine/services/RealtimeService.h"
#include "engine/sound/SoundDevice.h"
#include "game/stage/SceneControl.h"

using Clock = std::chrono::steady_clock;
using Span = std::chrono::duration<double>;  // in seconds
using Moment = std::chrono::time_point<Clock, Span>;
static constexpr Span LongestHitch{0.25};  // longer delays are not caught up on

static bool IsOver(const Options& options) {
    return IsQuitting() || (options.frames > 0 && FrameNumber() >= options.frames);
}

static bool Contains(const std::vector<int>& screenshotFrames, int64_t frame) {
    return std::ranges::find(screenshotFrames, frame) != screenshotFrames.end();
}

// Alone, the game runs as fast as it can; with other players, in real time.
static void KeepPace(Moment& frameDue) {
    Moment now = Clock::now();
    frameDue = std::max(frameDue + Span(FixedStep), now - LongestHitch);
    if (RealtimeService::Instance && RealtimeService::Instance->IsConnected())
        std::this_thread::sleep_until(frameDue);
    else
        frameDue = now;
}

// Doesn't throw: the game still has to save the player's progress.
static void SaveScreenshots(Window& window, const std::string& path) {
    if (!window.SaveScreenshots(path)) Content::ReportError("the screenshot could not be saved");
}

static void PlayHeadless(const Options& options) {
    int lastFrame = std::max(options.frames, 1);
    std::vector<int> screenshotFrames;
    if (!options.screenshot.empty()) screenshotFrames = options.atFrames;
    if (!options.screenshot.empty() && screenshotFrames.empty()) screenshotFrames = {lastFrame};
    for (int screenshotFrame : screenshotFrames) lastFrame = std::max(lastFrame, screenshotFrame);
    std::unique_ptr<Window> window;
    if (!screenshotFrames.empty())
        window = std::make_unique<Window>(false, options.size, options.hasBars);
    Moment frameDue = Clock::now();
    for (int frame = 1; frame <= lastFrame && !IsQuitting(); ++frame) {
        AdvanceFrame();
        KeepPace(frameDue);
        if (!window) continue;
        window->FollowGame();
        if (Contains(screenshotFrames, frame)) window->TakeScreenshot();
    }
    if (window) SaveScreenshots(*window, options.screenshot);
}

// Rereads the content files and restarts the scene.
static void ReloadOnKey() {
    if (!Developer::isOn || !Input::WentDown(Key::F5)) return;
    Content::Reload();
    if (SceneControl::Instance) return SceneControl::Instance->ReloadScene();
    Scenes::Load(Scenes::ActiveName());
}

static void UpdateReminders(Window& window) {
    NotificationService* reminders = NotificationService::Instance;
    if (reminders && reminders->Update(window.IsMinimised())) window.BringBack();
}

static void PlayInWindow(const Options& options) {
    Window window(true, options.size, options.hasBars);
    SoundDevice::Open();
    double accumulator = 0;  // seconds of game time still to be simulated
    Clock::time_point lastTime = Clock::now();
    int64_t lastPainted = 0;
    while (window.Poll() && !IsOver(options)) {
        Clock::time_point now = Clock::now();
        accumulator = std::min(accumulator + Span(now - lastTime).count(), LongestHitch.count());
        lastTime = now;
        UpdateReminders(window);
        if (window.IsMinimised()) {
            accumulator = 0;
            window.Wait();
            continue;
        }
        if (accumulator < FixedStep) {
            std::this_thread::sleep_for(Span(FixedStep - accumulator));
            continue;
        }
        for (; accumulator >= FixedStep && !IsOver(options); accumulator -= FixedStep) {
            AdvanceFrame();
            ReloadOnKey();
            if (Contains(options.atFrames, FrameNumber())) window.TakeScreenshot();
        }
        int64_t paintInterval = std::max(60 / std::max(FrameRate(), 1), 1);
        if (FrameNumber() - lastPainted < paintInterval) continue;
        lastPainted = FrameNumber();
        window.Paint();
    }
    if (!options.screenshot.empty()) {
        if (options.atFrames.empty()) window.TakeScreenshot();
        SaveScreenshots(window, options.screenshot);
    }
    SoundDevice::Close();
}

void Play(const Options& options) {
    bool takesScreenshot = !options.screenshot.empty();
    bool hasWindow = !options.isHeadless && (Window::HasDisplay() || !takesScreenshot);
    hasWindow ? PlayInWindow(options) : PlayHeadless(options);
}
