#include "engine/rendering/Window.h"

#include <SDL.h>
#include <time.h>

#include <chrono>
#include <csignal>
#include <optional>
#include <stdexcept>

#include "engine/Input.h"
#include "engine/Log.h"
#include "engine/Screen.h"
#include "engine/Steps.h"
#include "engine/canvas/SpriteArt.h"
#include "engine/rendering/FrameTimer.h"
#include "engine/rendering/Graphics.h"
#include "engine/rendering/Png.h"
#include "engine/rendering/Renderer.h"
#include "engine/sound/SoundDevice.h"

struct Area {
    int x, y, width, height;
};

struct Screenshot {
    int width, height;
    std::vector<uint8_t> rgb;
};

static double SecondsOn(clockid_t clock) {
    timespec time{};
    clock_gettime(clock, &time);
    return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

// For taskbars and title bars.
static void ShowIcon(SDL_Window* window) {
    const SpriteArt* art = SpriteArt::Find("WindowIcon");
    if (!art) return;
    SpriteBitmap icon = art->Draw(2);
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(
        icon.pixels.data(), icon.width, icon.height, 32, icon.width * 4, SDL_PIXELFORMAT_RGBA32);
    SDL_SetWindowIcon(window, surface);
    SDL_FreeSurface(surface);
}

// Returns how long the machine has slept since it was started.
static double SecondsAsleep() {
    return SecondsOn(CLOCK_BOOTTIME) - SecondsOn(CLOCK_MONOTONIC);
}

struct Window::Parts {
    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;
    std::unique_ptr<Renderer> renderer;
    std::vector<SDL_FingerID> fingers;  // by the game's touch number; -1 if that number is free
    bool isMinimised = false, isOpen = true, isTyping = false;
    bool hasBars = true;
    std::optional<Vector2> mouse;  // while its left button is held
    double secondsAsleep = SecondsAsleep();
    std::vector<Screenshot> screenshots;                         // pictures that are not saved yet
    std::optional<std::chrono::steady_clock::time_point> shown;  // when the last frame was shown

    void RecordFrameInterval();

    Area PictureArea() const;
    Vector2 ToPicture(float x, float y) const;  // from fractions of the window
    void HandleEvent(const SDL_Event& event);
    void HandleFinger(const SDL_TouchFingerEvent& event, bool isDown);
    void SetMinimised(bool minimised);
    void NoticeSleep();
};

static Key KeyOf(SDL_Scancode code) {
    auto from = [&](SDL_Scancode first, Key key) { return Key(int(key) + int(code) - int(first)); };
    if (code >= SDL_SCANCODE_A && code <= SDL_SCANCODE_Z) return from(SDL_SCANCODE_A, Key::A);
    if (code >= SDL_SCANCODE_F1 && code <= SDL_SCANCODE_F12) return from(SDL_SCANCODE_F1, Key::F1);
    switch (code) {
        case SDL_SCANCODE_UP:
            return Key::Up;
        case SDL_SCANCODE_DOWN:
            return Key::Down;
        case SDL_SCANCODE_LEFT:
            return Key::Left;
        case SDL_SCANCODE_RIGHT:
            return Key::Right;
        case SDL_SCANCODE_SPACE:
            return Key::Space;
        case SDL_SCANCODE_RETURN:
        case SDL_SCANCODE_KP_ENTER:
            return Key::Enter;
        case SDL_SCANCODE_ESCAPE:
        case SDL_SCANCODE_AC_BACK:
            return Key::Escape;
        case SDL_SCANCODE_BACKSPACE:
            return Key::Backspace;
        case SDL_SCANCODE_DELETE:
            return Key::Delete;
        case SDL_SCANCODE_HOME:
            return Key::Home;
        case SDL_SCANCODE_END:
            return Key::End;
        case SDL_SCANCODE_TAB:
            return Key::Tab;
        case SDL_SCANCODE_LSHIFT:
        case SDL_SCANCODE_RSHIFT:
            return Key::Shift;
        case SDL_SCANCODE_LCTRL:
        case SDL_SCANCODE_RCTRL:
            return Key::Control;
        case SDL_SCANCODE_LALT:
            return Key::Alt;
        default:
            return Key::None;
    }
}

bool Window::HasDisplay() {
    for (const char* name : {"DISPLAY", "WAYLAND_DISPLAY", "SDL_VIDEODRIVER"})
        if (const char* value = SDL_getenv(name); value && *value) return true;
    return false;
}

Window::Window(bool isSeen, Size size, bool hasBars) : parts(std::make_unique<Parts>()) {
    auto [width, height] = size;
    parts->hasBars = hasBars;
    auto fail = [](const std::string& what) {
        throw std::runtime_error(what + ": " + SDL_GetError());
    };
    if (isSeen && !HasDisplay())
        throw std::runtime_error("there is no display; use --headless to run without one");
    if (!isSeen) SDL_setenv("SDL_VIDEODRIVER", "offscreen", 1);
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
    SDL_SetHint(SDL_HINT_VIDEO_HIGHDPI_DISABLED, "0");
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) fail("cannot initialise video");
    // Closing the terminal ends the game like SIGTERM, which SDL turns into a normal exit.
    if (std::signal(SIGHUP, [](int) { std::raise(SIGTERM); }) == SIG_IGN)
        std::signal(SIGHUP, SIG_IGN);  // started with nohup
    // SDL falls back to an invisible window, for example if the screen belongs to another user.
    const char* wanted = SDL_getenv("SDL_VIDEODRIVER");
    std::string_view unseen = "offscreen";
    if (isSeen && SDL_GetCurrentVideoDriver() == unseen && (!wanted || wanted != unseen))
        throw std::runtime_error(
            "cannot use this display; start the game as the user who is logged in there");

    int left = SDL_WINDOWPOS_CENTERED, top = SDL_WINDOWPOS_CENTERED;
    SDL_Rect free{};  // without taskbars
    if (isSeen && SDL_GetDisplayUsableBounds(0, &free) == 0 && free.h > 0) {
        int highest = std::max(free.h - 40, 320);  // below a title bar
        if (height > highest) {
            width = width * highest / height;
            height = highest;
        }
        left = free.x + (free.w - width) / 2;
        top = free.y + (highest - height) / 2;
    }
    Uint32 flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
    auto open = [&] {
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
        parts->window = SDL_CreateWindow("Vextarion", left, top, width, height, flags);
        if (!parts->window) fail("cannot open a window");
        if (isSeen) ShowIcon(parts->window);
        parts->context = SDL_GL_CreateContext(parts->window);
    };
    open();
    // Old graphics cards and small boards may lack OpenGL 3.3. There the processor paints, as it
    // does without any card.
    if (!parts->context && !SDL_getenv("LIBGL_ALWAYS_SOFTWARE")) {
        SDL_DestroyWindow(parts->window);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        SDL_setenv("LIBGL_ALWAYS_SOFTWARE", "1", 1);
        if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) fail("cannot initialise video");
        open();
    }
    if (!parts->context) fail("the game needs OpenGL 3.3");
    SDL_GL_SetSwapInterval(isSeen ? 1 : 0);
    SDL_SetWindowMinimumSize(parts->window, 180, 320);
    SDL_StopTextInput();
    Area area = parts->PictureArea();
    Screen::SetPixels({float(area.width), float(area.height)});
    parts->renderer = std::make_unique<Renderer>();
    FrameTimer::hasScreen = isSeen;
}

Window::~Window() {
    FrameTimer::hasScreen = false;
    parts->renderer.reset();
    if (parts->context) SDL_GL_DeleteContext(parts->context);
    if (parts->window) SDL_DestroyWindow(parts->window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

// The bars are of the same size: an odd pixel between them belongs to the picture.
Area Window::Parts::PictureArea() const {
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(window, &width, &height);
    int left = 0, bottom = 0;
    if (hasBars) {
        left = std::max(width - height * 9 / 16, 0) / 2;
        bottom = std::max(height - (width * 16 + 8) / 9, 0) / 2;
    }
    return {left, bottom, std::max(width - 2 * left, 1), std::max(height - 2 * bottom, 1)};
}

Vector2 Window::Parts::ToPicture(float x, float y) const {
    int width = 1, height = 1;
    SDL_GL_GetDrawableSize(window, &width, &height);
    Area area = PictureArea();
    return {(x * float(width) - float(area.x)) / float(area.width),
            1 - (y * float(height) - float(area.y)) / float(area.height)};
}

// A finger gets the lowest free number and keeps it while touching the screen, so the first is 0.
void Window::Parts::HandleFinger(const SDL_TouchFingerEvent& event, bool isDown) {
    auto known = std::find(fingers.begin(), fingers.end(), event.fingerId);
    if (known == fingers.end()) {
        if (!isDown || event.type != SDL_FINGERDOWN) return;
        known = std::find(fingers.begin(), fingers.end(), -1);
        if (known == fingers.end()) known = fingers.insert(known, event.fingerId);
        *known = event.fingerId;
    }
    Input::PostTouch(int(known - fingers.begin()), ToPicture(event.x, event.y), isDown);
    if (!isDown) *known = -1;
}

void Window::Parts::SetMinimised(bool minimised) {
    if (minimised == isMinimised) return;
    isMinimised = minimised;
    shown.reset();
    Steps::NotifyPause(minimised);
    SoundDevice::Pause(minimised);
}

// After a button was released in another window, SDL ignores its next press.
static bool HasMissedPress(const SDL_MouseMotionEvent& event) {
    return event.state & SDL_BUTTON_LMASK && SDL_GetKeyboardFocus() &&
           SDL_GetGlobalMouseState(nullptr, nullptr) & SDL_BUTTON_LMASK;
}

void Window::Parts::HandleEvent(const SDL_Event& event) {
    auto fromMouse = [&](int x, int y) {
        int width = 1, height = 1;
        SDL_GetWindowSize(window, &width, &height);
        return ToPicture((float(x) + 0.5f) / float(width), (float(y) + 0.5f) / float(height));
    };
    auto touch = [&](Vector2 place, bool isDown) {
        Input::PostTouch(0, place, isDown);
        mouse = isDown ? std::optional(place) : std::nullopt;
    };
    switch (event.type) {
        case SDL_QUIT:
            isOpen = false;
            break;
        case SDL_KEYDOWN:
        case SDL_KEYUP:
            if (!event.key.repeat || Input::IsTyping())
                Input::PostKey(KeyOf(event.key.keysym.scancode), event.type == SDL_KEYDOWN);
            break;
        case SDL_TEXTINPUT:
            Input::PostText(event.text.text);
            break;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            if (event.button.button == SDL_BUTTON_LEFT)
                touch(fromMouse(event.button.x, event.button.y), event.type == SDL_MOUSEBUTTONDOWN);
            break;
        case SDL_MOUSEMOTION:
            if (mouse || HasMissedPress(event.motion))
                touch(fromMouse(event.motion.x, event.motion.y), true);
            break;
        case SDL_MOUSEWHEEL: {
            int x = 0, y = 0;
            SDL_GetMouseState(&x, &y);
            Input::PostWheel(event.wheel.preciseY, fromMouse(x, y));
            break;
        }
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP:
            HandleFinger(event.tfinger, event.type != SDL_FINGERUP);
            break;
        case SDL_WINDOWEVENT:
            if (event.window.event == SDL_WINDOWEVENT_MINIMIZED ||
                event.window.event == SDL_WINDOWEVENT_HIDDEN)
                SetMinimised(true);
            if (event.window.event == SDL_WINDOWEVENT_RESTORED ||
                event.window.event == SDL_WINDOWEVENT_SHOWN ||
                event.window.event == SDL_WINDOWEVENT_EXPOSED)
                SetMinimised(false);
            // The button may now be released in another window, which nobody would report.
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST && mouse) touch(*mouse, false);
            break;
    }
}

// After the machine has slept, tells the game that it was paused, as if it had been minimised.
void Window::Parts::NoticeSleep() {
    double now = SecondsAsleep();
    if (now - std::exchange(secondsAsleep, now) < 1 || isMinimised) return;
    SetMinimised(true);
    SetMinimised(false);
}

bool Window::Poll() {
    for (SDL_Event event; SDL_PollEvent(&event);) parts->HandleEvent(event);
    parts->NoticeSleep();
    Area area = parts->PictureArea();
    Screen::SetPixels({float(area.width), float(area.height)});
    if (Input::IsTyping() != parts->isTyping) {
        parts->isTyping = Input::IsTyping();
        parts->isTyping ? SDL_StartTextInput() : SDL_StopTextInput();
    }
    return parts->isOpen;
}

bool Window::IsMinimised() const {
    return parts->isMinimised;
}

void Window::Wait() {
    SDL_WaitEventTimeout(nullptr, 500);
}

void Window::Parts::RecordFrameInterval() {
    auto now = std::chrono::steady_clock::now();
    if (shown) {
        FrameTimer::lastInterval = std::chrono::duration<double>(now - *shown).count();
        ++FrameTimer::shown;
    }
    shown = now;
}

void Window::BringBack() {
    SDL_RestoreWindow(parts->window);
    SDL_RaiseWindow(parts->window);
}

void Window::Paint() {
    Area area = parts->PictureArea();
    auto begin = std::chrono::steady_clock::now();
    double busy = SecondsOn(CLOCK_THREAD_CPUTIME_ID);  // CPU time only, without waiting
    parts->renderer->PaintWindow(area.x, area.y, area.width, area.height);
    if (FrameTimer::isOn) {
        busy = SecondsOn(CLOCK_THREAD_CPUTIME_ID) - busy;
        glFinish();
        std::chrono::duration<double> passed = std::chrono::steady_clock::now() - begin;
        FrameTimer::Add({passed.count(), passed.count() - busy});
    }
    SDL_GL_SwapWindow(parts->window);
    parts->RecordFrameInterval();
}

void Window::FollowGame() {
    parts->renderer->Advance();
}

void Window::TakeScreenshot() {
    Area area = parts->PictureArea();
    parts->screenshots.push_back(
        {area.width, area.height, parts->renderer->PaintAndRead(area.width, area.height, 4)});
}

bool Window::SaveScreenshots(const std::string& path) {
    if (parts->screenshots.empty()) return false;  // the game ended before any was taken
    int width = 0, height = 0;
    for (const Screenshot& screenshot : parts->screenshots) {
        width += screenshot.width;
        height = std::max(height, screenshot.height);
    }
    std::vector<uint8_t> sheet(size_t(width) * size_t(height) * 3);
    int left = 0;
    for (const Screenshot& screenshot : std::exchange(parts->screenshots, {})) {
        for (int row = 0; row < screenshot.height; ++row)
            std::copy_n(screenshot.rgb.begin() + ptrdiff_t(row) * screenshot.width * 3,
                        screenshot.width * 3, sheet.begin() + (ptrdiff_t(row) * width + left) * 3);
        left += screenshot.width;
    }
    return WritePng(path, width, height, sheet);
}
