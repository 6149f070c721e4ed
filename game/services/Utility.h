// Delays and searches that many parts of the game use.
#pragma once

#include "engine/Scenes.h"

class CanvasGroup;
class Rect;

class Utility {
public:
    // Calls the action after some game time; a delay of 0 ends in the next frame. The call is lost
    // when `behaviour` is destroyed or its object deactivated first.
    static RoutineHandle Delay(std::function<void()> action, float time, Ref<Component> behaviour);
    // With 0 frames or less at once.
    static void DelayByFrames(std::function<void()> action, int frames, Ref<Component> behaviour);

    // One panel takes the other's place. A new crossfade brings the running one to its end at once.
    static void StartCrossfade(Ref<Component> behaviour, Ref<CanvasGroup> openingGroup,
                               Ref<CanvasGroup> closingGroup, float speed);
    // Where the middle of a rectangle lies on the screen, in its points.
    static Vector2 GetScreenPositionOfRectTransform(const Rect& rectTransform,
                                                    const Rect& canvasRectTransform);

    static bool InRange(float value, float otherValue, float offsetMin, float offsetMax) {
        return otherValue - offsetMin <= value && value <= otherValue + offsetMax;
    }

    // Of the active scene without the kept objects, inactive ones included: parents before their
    // children, at most one component an object.
    template <class T>
    static std::vector<T*> FindAllObjectsOfTypeInScene();
    template <class T>
    static void GetAllObjectsOfType(SceneObject* rootObject, std::vector<T*>& objs);
    // On the object or its parents, looking at no more than `overflowBreak` of them.
    template <class T>
    static T* GetComponentInHierarchy(SceneObject* obj, int overflowBreak);

    // Before the start-up runs again: destroys every active object, the caller's too, except the
    // few that outlive the game's start.
    static void ClearDontDestroyOnLoad();
};

template <class T>
std::vector<T*> Utility::FindAllObjectsOfTypeInScene() {
    std::vector<T*> found;
    for (SceneObject* object : std::vector<SceneObject*>(Scenes::AllObjects()))
        if (!object->Parent() && !object->IsKept()) GetAllObjectsOfType(object, found);
    return found;
}

template <class T>
void Utility::GetAllObjectsOfType(SceneObject* rootObject, std::vector<T*>& objs) {
    if (!rootObject || !rootObject->IsAlive()) return;
    if (T* found = rootObject->Get<T>()) objs.push_back(found);
    for (SceneObject* child : rootObject->Children()) GetAllObjectsOfType(child, objs);
}

template <class T>
T* Utility::GetComponentInHierarchy(SceneObject* obj, int overflowBreak) {
    for (; obj && overflowBreak > 0; obj = obj->Parent(), --overflowBreak)
        if (T* found = obj->Get<T>()) return found;
    return nullptr;
}
