#include "engine/Scenes.h"

#include <algorithm>
#include <typeindex>
#include <unordered_map>
#include <unordered_set>

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Log.h"
#include "engine/Routines.h"
#include "engine/Steps.h"
#include "engine/TemplateCopier.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/Physics.h"

Event<const std::string&> Scenes::loaded;

static std::vector<SceneObject*> objects;
// Their components by exact class, so that a search goes through a few lists instead of every
// object.
static std::unordered_map<std::type_index, std::vector<Component*>> componentsByClass;
static std::vector<Object*> removalQueue;
struct TimedRemoval {
    Ref<SceneObject> object;
    double time;
};
static std::vector<TimedRemoval> timedRemovals;
static std::string activeName, requestedName;
static LoadMode requestedMode;
static bool isLoading = false;

const std::vector<SceneObject*>& Scenes::AllObjects() {
    return objects;
}
const std::string& Scenes::ActiveName() {
    return activeName;
}
bool Scenes::IsLoading() {
    return isLoading;
}
void Scenes::Enter(SceneObject* object) {
    static uint64_t count = 0;
    object->number = ++count;
    objects.push_back(object);
    for (Component* component : object->components) Enter(component);
}
void Scenes::Enter(Component* component) {
    componentsByClass[typeid(*component)].push_back(component);
}
bool Scenes::Exists(const std::string& name) {
    return Content::FindFile("scenes", name) != nullptr;
}

SceneObject* Scenes::NewObject(std::string name, SceneObject* parent) {
    auto* object = new SceneObject(std::move(name));
    Enter(object);
    if (parent) object->SetParent(parent, false);
    return object;
}

template <class Fits>
static SceneObject* FindWhere(Fits fits) {
    for (SceneObject* object : objects)
        if (object->IsActive() && object->IsAlive() && fits(object)) return object;
    return nullptr;
}

SceneObject* Scenes::Find(std::string_view name) {
    return FindWhere([&](SceneObject* object) { return object->name == name; });
}

SceneObject* Scenes::FindByTag(std::string_view tag) {
    return FindWhere([&](SceneObject* object) { return object->tag == tag; });
}

std::vector<SceneObject*> Scenes::FindAllByTag(std::string_view tag) {
    std::vector<SceneObject*> all;
    FindWhere([&](SceneObject* object) {
        if (object->tag == tag) all.push_back(object);
        return false;
    });
    return all;
}

std::vector<Component*> Scenes::ComponentsOfType(const std::type_info& type, bool withInactive) {
    std::vector<Component*> found;
    for (auto& [exact, parts] : componentsByClass) {
        if (parts.empty() || !parts.front()->CastTo(type)) continue;
        std::ranges::copy_if(parts, std::back_inserter(found), [=](const Component* part) {
            return part->IsAlive() && (withInactive || part->object->IsActive());
        });
    }
    return found;
}

bool Scenes::IsOlder(const Component* part, const Component* other) {
    if (part->object != other->object) return part->object->number < other->object->number;
    auto& all = part->object->components;
    return std::ranges::find(all, part) < std::ranges::find(all, other);
}

void Scenes::QueueRemoval(Object* object) {
    removalQueue.push_back(object);
}

void Scenes::ScheduleRemoval(SceneObject* object, float seconds) {
    timedRemovals.push_back({object, GameTime() + seconds});
}

void Scenes::RunTimedRemovals() {
    std::erase_if(timedRemovals, [](const TimedRemoval& removal) {
        if (removal.object && removal.time > GameTime()) return false;
        if (removal.object) removal.object->Destroy();
        return true;
    });
}

// Searches from the newest object backwards, since most destroyed objects were short-lived.
void Scenes::ForgetObjects(const std::vector<Object*>& leaving) {
    size_t count = 0;
    std::unordered_set<std::type_index> classes;
    for (Object* object : leaving) {
        if (auto* component = dynamic_cast<Component*>(object)) {
            classes.insert(typeid(*component));
            continue;
        }
        static_cast<SceneObject*>(object)->ForEachInSubtree([&](SceneObject* below) {
            ++count;
            for (Component* component : below->components) classes.insert(typeid(*component));
        });
    }
    for (std::type_index exact : classes)
        std::erase_if(componentsByClass[exact], [](Component* part) { return !part->IsAlive(); });
    auto first = objects.end();
    while (count > 0 && first != objects.begin()) count -= !(*--first)->IsAlive();
    objects.erase(std::remove_if(first, objects.end(),
                                 [](SceneObject* object) { return !object->IsAlive(); }),
                  objects.end());
}

void Scenes::RemoveDestroyed() {
    if (removalQueue.empty()) return;
    // Last hooks first: they may still read any object, and destroy more of them.
    for (size_t i = 0; i < removalQueue.size(); ++i) {
        if (auto* component = dynamic_cast<Component*>(removalQueue[i])) {
            Steps::End(component);
            continue;
        }
        static_cast<SceneObject*>(removalQueue[i])->ForEachInSubtree([](SceneObject* object) {
            for (size_t k = 0; k < object->components.size(); ++k)
                Steps::End(object->components[k]);
        });
    }
    for (Object* object : removalQueue)
        if (auto* component = dynamic_cast<Component*>(object)) component->StopAllRoutines();
    Routines::ForgetStopped();
    Steps::ForgetDestroyed();
    std::erase_if(SceneObject::Moved(), [](SceneObject* object) { return !object->IsAlive(); });

    // Children and components of destroyed objects are freed with them. The rest must first be
    // removed from the living objects they belong to.
    std::vector<Object*> leaving;
    std::unordered_set<SceneObject*> parents;
    for (Object* object : removalQueue) {
        if (auto* component = dynamic_cast<Component*>(object)) {
            if (!component->object->IsAlive()) continue;
            std::erase(component->object->components, component);
        } else {
            SceneObject* parent = static_cast<SceneObject*>(object)->parent;
            if (parent && !parent->IsAlive()) continue;
            if (parent) parents.insert(parent);
        }
        leaving.push_back(object);
    }
    for (SceneObject* parent : parents)
        std::erase_if(parent->children, [](SceneObject* child) { return !child->IsAlive(); });
    ForgetObjects(leaving);
    removalQueue.clear();
    for (Object* object : leaving) delete object;
}

void Scenes::Load(std::string name, LoadMode mode) {
    bool isRestarting = !requestedName.empty() && requestedMode == LoadMode::Restart;
    if (isRestarting && mode != LoadMode::Restart) return;
    requestedName = std::move(name);
    requestedMode = mode;
}

void Scenes::DestroyScene() {
    bool isEmpty = false;
    for (int round = 0; round < 10 && !isEmpty; ++round) {  // last hooks may create objects
        isEmpty = true;
        for (size_t i = 0; i < objects.size(); ++i) {
            if (objects[i]->parent || objects[i]->isKept || !objects[i]->IsAlive()) continue;
            objects[i]->Destroy();
            isEmpty = false;
        }
        RemoveDestroyed();
    }
}

void Scenes::LoadRequested() {
    if (requestedName.empty()) return;
    std::string name = std::exchange(requestedName, "");
    if (!Exists(name)) return Content::ReportError(Text("there is no scene \"", name, "\""));
    TemplateEntry* scene = FindScene(name);
    if (!scene) return;

    isLoading = true;
    if (requestedMode != LoadMode::Additive) {
        DestroyScene();
        activeName = name;
    }
    TemplateCopier::CopyScene(*scene);
    isLoading = false;
    Physics::SetGravity(Physics::DefaultGravity);
    Navigation::RebuildIfChanged();
    loaded.Raise(name);
    Steps::RunFirstFrames();
}

void Scenes::Clear() {
    requestedName.clear();
    for (SceneObject* object : std::vector<SceneObject*>(objects)) object->Destroy();
    RemoveDestroyed();
    activeName.clear();
    loaded.Clear();
}
