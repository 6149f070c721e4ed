// Delays and searches that many parts of the game use.
#pragma once

#include "engine/Scenes.h"

class CanvasGroup;
class Rect;

class Utility {
public:
    // Calls the action after some game time; with a delay of 0, in the next frame. The call is lost
    // if `behaviour` is destroyed or its object deactivated first.
    static RoutineHandle Delay(std::function<void()> action, float time, Ref<Component> behaviour);
    // Calls it at once if `frames` is 0 or less.
    static void DelayByFrames(std::function<void()> action, int frames, Ref<Component> behaviour);

    // Fades one panel in and the other out. A new crossfade completes the running one at once.
    static void StartCrossfade(Ref<Component> behaviour, Ref<CanvasGroup> openingGroup,
                               Ref<CanvasGroup> closingGroup, float speed);
    // Returns the rectangle's centre on the screen, in points.
    static Vector2 GetScreenPositionOfRectTransform(const Rect& rectTransform,
                                                    const Rect& canvasRectTransform);

    static bool InRange(float value, float otherValue, float offsetMin, float offsetMax) {
        return otherValue - offsetMin <= value && value <= otherValue + offsetMax;
    }

    // Searches the active scene, including inactive objects but not kept ones. Parents come before
    // their children, with at most one component per object.
    template <class T>
    static std::vector<T*> FindAllObjectsOfTypeInScene();
    template <class T>
    static void GetAllObjectsOfType(SceneObject* rootObject, std::vector<T*>& objs);
    // Searches the object and its parents, at most `overflowBreak` objects in all.
    template <class T>
    static T* GetComponentInHierarchy(SceneObject* obj, int overflowBreak);

    // For restarting the game: destroys every active object, the caller's included, except the few
    // that outlive a restart.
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
