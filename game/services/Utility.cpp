#include "game/services/Utility.h"

#include "engine/Screen.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Rect.h"

static Routine CallAfter(std::function<void()> action, float time) {
    co_await Seconds(time);
    action();
}

static Routine CallAfterFrames(std::function<void()> action, int frames) {
    while (frames-- > 0) co_await NextFrame();
    action();
}

RoutineHandle Utility::Delay(std::function<void()> action, float time, Ref<Component> behaviour) {
    return behaviour->StartRoutine(CallAfter(std::move(action), time));
}

void Utility::DelayByFrames(std::function<void()> action, int frames, Ref<Component> behaviour) {
    behaviour->StartRoutine(CallAfterFrames(std::move(action), frames));
}

void Utility::ClearDontDestroyOnLoad() {
    static constexpr std::string_view spared[] = {"Joystick",   "RoomService", "GamesparksInit",
                                                  "IAPManager", "PoolManager", "LevelCreator"};
    for (SceneObject* object : std::vector<SceneObject*>(Scenes::AllObjects())) {
        bool isSpared =
            std::find(std::begin(spared), std::end(spared), object->name) != std::end(spared);
        if (object->IsAlive() && object->IsActive() && !isSpared) object->Destroy();
    }
}

static int newestCrossfade = 0;  // ends all earlier ones

static Routine Crossfade(Ref<CanvasGroup> opening, Ref<CanvasGroup> closing, float speed,
                         int number) {
    co_await NextFrame();
    opening->object->SetActive(true);
    closing->isInteractable = closing->blocksTouches = false;
    for (float progress = 0;
         progress < 1 && speed > 0 && number == newestCrossfade && opening && closing;) {
        opening->opacity = progress;
        closing->opacity = 1 - progress;
        progress = MoveTowards(progress, 1.1f, FrameTime() * speed);
        co_await NextFrame();
    }
    if (opening) opening->Show();
    if (!closing) co_return;
    closing->opacity = 0;
    closing->object->SetActive(false);
}

void Utility::StartCrossfade(Ref<Component> behaviour, Ref<CanvasGroup> openingGroup,
                             Ref<CanvasGroup> closingGroup, float speed) {
    behaviour->StartRoutine(Crossfade(openingGroup, closingGroup, speed, ++newestCrossfade));
}

Vector2 Utility::GetScreenPositionOfRectTransform(const Rect& rectTransform,
                                                  const Rect& canvasRectTransform) {
    Vector3 center =
        rectTransform.object->ToWorld({rectTransform.Center().x, rectTransform.Center().y, 0});
    Vector3 position = canvasRectTransform.object->ToLocal(center);
    return {position.x / canvasRectTransform.Width() * Screen::Width,
            position.y / canvasRectTransform.Height() * Screen::Height()};
}
