// The objects that exist, the searches for them, and the loading of scenes.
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
    // Happens at the frame's end; of several asked for in one frame, the last one, or the restart.
    // The old scene's objects go, except those that are kept and in additive mode. An unknown name
    // changes nothing.
    static void Load(std::string name, LoadMode mode = LoadMode::Single);
    static bool Exists(const std::string& name);
    static const std::string& ActiveName();
    // While the old scene goes and the new one is built: no time for drops or new effects.
    static bool IsLoading();
    // When all objects of the new scene exist, before any of their first frames.
    static Event<const std::string&> loaded;

    static SceneObject* NewObject(std::string name, SceneObject* parent = nullptr);

    // Searches see active objects only, oldest first, also those created earlier in the same call.
    static SceneObject* Find(std::string_view name);
    static SceneObject* FindByTag(std::string_view tag);
    static std::vector<SceneObject*> FindAllByTag(std::string_view tag);
    template <class T>
    static T* FindFirst(bool withInactive = false);
    template <class T>
    static std::vector<T*> FindAll(bool withInactive = false);
    static const std::vector<SceneObject*>&
    AllObjects();  // oldest first, destroyed ones among them

    // For the frame function, objects and tests.
    static void LoadRequested();
    static void RemoveDestroyed();
    static void RemoveTimed();
    static void Bury(Object* object);
    static void BuryLater(SceneObject* object, float seconds);
    static void Enter(SceneObject* object);   // registers it and its components
    static void Enter(Component* component);  // that was added to it later
    static void Clear();                      // destroys everything, kept objects too

private:
    static std::vector<Component*> PartsOf(const std::type_info& type, bool withInactive);
    static bool IsOlder(const Component* part, const Component* other);
    static void DestroyScene();
    static void ForgetObjects(const std::vector<Object*>& leaving);
};

template <class T>
T* Scenes::FindFirst(bool withInactive) {
    std::vector<Component*> all = PartsOf(typeid(T), withInactive);
    return all.empty() ? nullptr : (*std::ranges::min_element(all, IsOlder))->As<T>();
}

template <class T>
std::vector<T*> Scenes::FindAll(bool withInactive) {
    std::vector<Component*> all = PartsOf(typeid(T), withInactive);
    std::ranges::sort(all, IsOlder);
    std::vector<T*> found;
    found.reserve(all.size());
    for (Component* part : all) found.push_back(part->As<T>());
    return found;
}
