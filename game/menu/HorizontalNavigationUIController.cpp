#include "game/menu/HorizontalNavigationUIController.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/canvas/Rect.h"

DESCRIBE(HorizontalNavigationUIController, Component, contents, referenceCanvas, strechSpeed)

static constexpr float OpenTabShare = 0.36f, Height = 126;

void HorizontalNavigationUIController::OnFirstFrame() {
    for (auto& slot : contents) slot->SetWidth(referenceCanvas->Width() / float(contents.size()));
}

void HorizontalNavigationUIController::Strech(Ref<Rect> compToStrech) {
    StopRoutine(widening);
    widening = StartRoutine(Widen(compToStrech));
}

Routine HorizontalNavigationUIController::Widen(Ref<Rect> chosen) {
    std::vector<float> before;
    for (auto& slot : contents) before.push_back(slot->Width());
    float wide = referenceCanvas->Width() * OpenTabShare;
    float narrow = (referenceCanvas->Width() - wide) / float(contents.size() - 1);
    for (float progress = 0; progress <= 1; progress += strechSpeed * FrameTime()) {
        for (size_t i = 0; i < contents.size(); ++i)
            contents[i]->SetSize(
                {Lerp(before[i], contents[i] == chosen ? wide : narrow, progress), Height});
        co_await NextFrame();
    }
    for (auto& slot : contents) slot->SetSize({slot == chosen ? wide : narrow, Height});
}
