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

static bool IsWanted(const std::vector<int>& pictures, int64_t frame) {
    return std::ranges::find(pictures, frame) != pictures.end();
}

// Alone, the game runs as fast as it can; with other players, in real time.
static void KeepPace(Moment& lived) {
    Moment now = Clock::now();
    lived = std::max(lived + Span(FixedStep), now - LongestHitch);
    if (RealtimeService::Instance && RealtimeService::Instance->IsConnected())
        std::this_thread::sleep_until(lived);
    else
        lived = now;
}

static void SaveScreenshots(Window& window, const std::string& path) {
    if (!window.SaveScreenshots(path))
        throw std::runtime_error("the screenshot could not be saved");
}

static void PlayHeadless(const Options& options) {
    int last = std::max(options.frames, 1);
    std::vector<int> pictures;
    if (!options.screenshot.empty()) pictures = options.atFrames;
    if (!options.screenshot.empty() && pictures.empty()) pictures = {last};
    for (int picture : pictures) last = std::max(last, picture);
    std::unique_ptr<Window> window;
    if (!pictures.empty()) window = std::make_unique<Window>(false, options.size, options.hasBars);
    Moment lived = Clock::now();
    for (int frame = 1; frame <= last && !IsQuitting(); ++frame) {
        AdvanceFrame();
        KeepPace(lived);
        if (!window) continue;
        window->FollowGame();
        if (IsWanted(pictures, frame)) window->TakeScreenshot();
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
    double owed = 0;  // seconds of game time still to be simulated
    Clock::time_point seen = Clock::now();
    int64_t painted = 0;
    while (window.Poll() && !IsOver(options)) {
        Clock::time_point now = Clock::now();
        owed = std::min(owed + Span(now - seen).count(), LongestHitch.count());
        seen = now;
        UpdateReminders(window);
        if (window.IsMinimised()) {
            owed = 0;
            window.Wait();
            continue;
        }
        if (owed < FixedStep) {
            std::this_thread::sleep_for(Span(FixedStep - owed));
            continue;
        }
        for (; owed >= FixedStep && !IsOver(options); owed -= FixedStep) {
            AdvanceFrame();
            ReloadOnKey();
            if (IsWanted(options.atFrames, FrameNumber())) window.TakeScreenshot();
        }
        int64_t between = std::max(60 / std::max(FrameRate(), 1), 1);
        if (FrameNumber() - painted < between) continue;
        painted = FrameNumber();
        window.Paint();
    }
    if (!options.screenshot.empty()) {
        if (options.atFrames.empty()) window.TakeScreenshot();
        SaveScreenshots(window, options.screenshot);
    }
    SoundDevice::Close();
}

void Play(const Options& options) {
    bool isShot = !options.screenshot.empty();
    bool isSeen = !options.isHeadless && (Window::HasDisplay() || !isShot);
    isSeen ? PlayInWindow(options) : PlayHeadless(options);
}
