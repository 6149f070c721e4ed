// All existing objects, searches for them, and scene loading.
#pragma once

#include <algorithm>
#include <string>
#include <typeinfo>
#include <vector>

#include "engine/Event.h"
#include "engine/SceneObject.h"
#include "engine/Template.h"

enum class LoadMode { Single = 0, Additive = 1, Restart = 2 };

class Scenes {
public:
    // Loads the scene at the end of the frame. Of several requests in one frame, a restart wins,
    // else the last one. The old scene's objects are destroyed, except for kept ones; in additive
    // mode, they all stay. An unknown name changes nothing.
    static void Load(std::string name, LoadMode mode = LoadMode::Single);
    static bool Exists(const std::string& name);
    static const std::string& ActiveName();
    // True while the old scene is destroyed and the new one built: don't spawn drops or effects
    // then.
    static bool IsLoading();
    // Raised when all objects of the new scene exist, before any OnFirstFrame.
    static Event<const std::string&> loaded;

    static SceneObject* NewObject(std::string name, SceneObject* parent = nullptr);

    // Searches find active objects only, oldest first, including those created earlier in the same
    // call.
    static SceneObject* Find(std::string_view name);
    static SceneObject* FindByTag(std::string_view tag);
    static std::vector<SceneObject*> FindAllByTag(std::string_view tag);
    template <class T>
    static T* FindFirst(bool withInactive = false);
    template <class T>
    static std::vector<T*> FindAll(bool withInactive = false);
    static const std::vector<SceneObject*>& AllObjects();  // oldest first, including destroyed ones

    // For AdvanceFrame, objects and tests.
    static void LoadRequested();
    static void RemoveDestroyed();
    static void RunTimedRemovals();
    static void QueueRemoval(Object* object);
    static void ScheduleRemoval(SceneObject* object, float seconds);
    static void Enter(SceneObject* object);   // registers it and its components
    static void Enter(Component* component);  // registers one that was added to its object later
    static void Clear();                      // destroys everything, including kept objects

private:
    static std::vector<Component*> ComponentsOfType(const std::type_info& type, bool withInactive);
    static bool IsOlder(const Component* part, const Component* other);
    static void DestroyScene();
    static void ForgetObjects(const std::vector<Object*>& leaving);
};

template <class T>
T* Scenes::FindFirst(bool withInactive) {
    std::vector<Component*> all = ComponentsOfType(typeid(T), withInactive);
    return all.empty() ? nullptr : (*std::ranges::min_element(all, IsOlder))->As<T>();
}

template <class T>
std::vector<T*> Scenes::FindAll(bool withInactive) {
    std::vector<Component*> all = ComponentsOfType(typeid(T), withInactive);
    std::ranges::sort(all, IsOlder);
    std::vector<T*> found;
    found.reserve(all.size());
    for (Component* part : all) found.push_back(part->As<T>());
    return found;
}
