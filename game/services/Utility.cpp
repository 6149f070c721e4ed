#include "game/services/Utility.h"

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
