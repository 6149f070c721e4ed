#include "game/menu/ScreenScroll.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Rect.h"
#include "game/menu/NavigationControl.h"
#include "game/platform/AnalyticsManager.h"
#include "game/services/InGameEvents.h"

DESCRIBE(ScreenScroll, Component, ScrollableScreenRect, AllScrollableScreens, _lerpSpeed,
         _lerpOffset, _lerpProgressOffset, TurnOnActiveScreen)

static constexpr float Gap = 200;                // between two pages
static constexpr float HideOthersDistance = 50;  // at this distance, no other page is visible

void ScreenScroll::CheckContent(ContentReport& report) const {
    for (auto& screen : AllScrollableScreens)
        report.Check(screen && screen->object->Get<CanvasGroup>(),
                     "each of AllScrollableScreens needs a CanvasGroup");
}

void ScreenScroll::OnCreate() {
    if (!Instance) Instance = this;
    Announce();
}

SceneObject* ScreenScroll::Screen(int index) const {
    const auto& screen = AllScrollableScreens.at(size_t(index));
    return screen ? screen->object : nullptr;
}
SceneObject* ScreenScroll::GetCurrentlyActiveScreen() const {
    return Screen(_currentlyActiveScreen);
}
bool ScreenScroll::IsOpen(int index) const {
    return Screen(index) && Screen(index)->IsActive();
}
CanvasGroup& ScreenScroll::GroupOf(int index) const {
    return *Screen(index)->Get<CanvasGroup>();
}
Vector2 ScreenScroll::StripOffsetFor(int index) const {
    return {-AllScrollableScreens[size_t(index)]->Offset().x, 0};
}

// The new page's buttons respond at once; those of the page that slides away no longer do.
void ScreenScroll::MakeCurrent(int index) {
    _currentlyActiveScreen = index;
    for (int i = 0; i < int(AllScrollableScreens.size()); ++i)
        if (Screen(i)) GroupOf(i).isInteractable = i == index;
}

void ScreenScroll::SetupScreens() {
    int pages = int(AllScrollableScreens.size()), slot = -pages / 2;
    for (int i = 0; i < pages; ++i) {
        if (!IsOpen(i)) continue;
        float pitch = ScrollableScreenRect->Width() + Gap;
        AllScrollableScreens[size_t(i)]->SetOffset({pitch * float(slot++), 0});
        GroupOf(i).Show();
    }
    if (NavigationControl::Instance) NavigationControl::Instance->ShowLocks();
    SwipeOnButtonClickInstant(_currentlyActiveScreen);
}

void ScreenScroll::TurnOnActiveScreen() {
    for (int i = 0; i < int(AllScrollableScreens.size()); ++i)
        if (Screen(i)) GroupOf(i).opacity = i == _currentlyActiveScreen ? 1 : 0;
}

void ScreenScroll::SwipeOnButtonClickInstant(int buttonIndex) {
    if (!IsOpen(buttonIndex)) return;
    MakeCurrent(buttonIndex);
    _doLerp = false;
    ScrollableScreenRect->SetOffset(StripOffsetFor(buttonIndex));
    TurnOnActiveScreen();
    Announce();
    if (NavigationControl::Instance) NavigationControl::Instance->ChangeActiveButton(buttonIndex);
}

// When leaving the home page, the change is announced later, so that its map stays visible as long
// as the page itself.
void ScreenScroll::SwipeOnButtonClick(int buttonIndex) {
    if (!IsOpen(buttonIndex)) return;
    auto [first, last] = std::minmax(_currentlyActiveScreen, buttonIndex);
    for (int i = first; i <= last; ++i)
        if (Screen(i)) GroupOf(i).opacity = 1;
    bool leavesHome = GetCurrentlyActiveScreen()->name == "WorldScreen";
    announceAt = leavesHome ? 1 - _lerpProgressOffset : _lerpProgressOffset;
    MakeCurrent(buttonIndex);
    if (NavigationControl::Instance) NavigationControl::Instance->ChangeActiveButton(buttonIndex);
    _startLerpPosition = ScrollableScreenRect->Offset();
    _targetLerpPosition = StripOffsetFor(buttonIndex);
    _doLerp = true;
    _passedLerpOffset = false;
}

void ScreenScroll::OnFrame() {
    if (!_doLerp) return;
    Vector2 offset =
        Lerp(ScrollableScreenRect->Offset(), _targetLerpPosition, _lerpSpeed * FrameTime());
    float remaining = Distance(offset, _targetLerpPosition);
    if (remaining < _lerpOffset) {
        offset = _targetLerpPosition;
        _doLerp = false;
    }
    ScrollableScreenRect->SetOffset(offset);
    float slideLength = _targetLerpPosition.x - _startLerpPosition.x;
    bool isDue = slideLength != 0 && (offset.x - _startLerpPosition.x) / slideLength >= announceAt;
    if (isDue && !std::exchange(_passedLerpOffset, true)) Announce();
    if (remaining < HideOthersDistance) TurnOnActiveScreen();
}

void ScreenScroll::Announce() {
    InGameEvents::ActiveScreenChanged(GetCurrentlyActiveScreen());
    bool isNew = std::exchange(announcedScreen, _currentlyActiveScreen) != _currentlyActiveScreen;
    if (isNew && NavigationControl::Instance)
        NavigationControl::Instance->NotifyPageChange(_currentlyActiveScreen);
}

// ---- Analytics ----

static void AddPageProperty(Json& properties) {
    if (!ScreenScroll::Instance) return;
    SceneObject* screen = ScreenScroll::Instance->GetCurrentlyActiveScreen();
    properties["game_screen"] = screen ? std::string(screen->name) : "not_determined";
}
static const bool isListening = (AnalyticsManager::OnUserProperties.Add(AddPageProperty), true);
