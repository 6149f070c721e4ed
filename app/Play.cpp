#include "app/Play.h"

#include <chrono>
#include <thread>

#include "app/Options.h"
#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Developer.h"
#include "engine/Frame.h"
#include "engine/Scenes.h"
#include "engine/picture/Window.h"
#include "engine/sound/SoundDevice.h"

static bool IsOver(const Options& options) {
    return IsQuitting() || (options.frames > 0 && FrameNumber() >= options.frames);
}

static void PlayUnseen(const Options& options) {
    int last = options.frames > 0 ? options.frames : 1;
    int shot = options.screenshot.empty() ? 0 : options.atFrame > 0 ? options.atFrame : last;
    std::unique_ptr<Window> window;
    if (shot > 0) window = std::make_unique<Window>(false, options.size, options.hasBars);
    for (int frame = 1; frame <= std::max(last, shot) && !IsQuitting(); ++frame) {
        AdvanceFrame();
        if (!window) continue;
        window->FollowGame();
        if (frame == shot && !window->SavePicture(options.screenshot))
            throw std::runtime_error("the picture could not be saved");
    }
}

// Content follows the files, and the scene begins anew.
static void ReloadOnKey() {
    if (!Developer::isOn || !Input::WentDown(Key::F5)) return;
    Content::Reload();
    Scenes::Load(Scenes::ActiveName());
}

static void PlayInWindow(const Options& options) {
    using Clock = std::chrono::steady_clock;
    using Seconds = std::chrono::duration<double>;
    Window window(true, options.size, options.hasBars);
    SoundDevice::Open();
    double owed = 0;  // seconds that the game has yet to live through
    Clock::time_point seen = Clock::now();
    int64_t painted = 0;
    while (window.Poll() && !IsOver(options)) {
        Clock::time_point now = Clock::now();
        owed = std::min(owed + Seconds(now - seen).count(), 0.25);  // a long hitch is let go
        seen = now;
        if (window.IsMinimised()) {
            owed = 0;
            window.Wait();
            continue;
        }
        if (owed < FixedStep) {
            std::this_thread::sleep_for(Seconds(FixedStep - owed));
            continue;
        }
        for (; owed >= FixedStep && !IsOver(options); owed -= FixedStep) {
            AdvanceFrame();
            ReloadOnKey();
            if (!options.screenshot.empty() && FrameNumber() == options.atFrame)
                window.SavePicture(options.screenshot);
        }
        int64_t between = std::max(60 / std::max(PictureRate(), 1), 1);
        if (FrameNumber() - painted < between) continue;
        painted = FrameNumber();
        window.Paint();
    }
    if (!options.screenshot.empty() && options.atFrame == 0) window.SavePicture(options.screenshot);
    SoundDevice::Close();
}

void Play(const Options& options) {
    bool isShot = !options.screenshot.empty();
    bool isSeen = !options.isHeadless && (Window::HasDisplay() || !isShot);
    isSeen ? PlayInWindow(options) : PlayUnseen(options);
}
