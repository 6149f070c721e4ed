// A template is an object described by a content file; the game creates copies of it.
#pragma once

#include <string>
#include <vector>

#include "engine/Math.h"

class Component;
class SceneObject;
struct TemplateEntry;

// Refers to a template whose root has a T, or to any template if T is SceneObject. Empty until set.
template <class T = SceneObject>
class Template {
public:
    Template() = default;
    template <class U>
    Template(const Template<U>& other) : entry(other.entry) {}

    explicit operator bool() const { return entry != nullptr; }
    bool operator==(const Template& other) const { return entry == other.entry; }

    TemplateEntry* entry = nullptr;  // for the engine only
};

const std::string& NameOf(const TemplateEntry* entry);  // "" for none
TemplateEntry* FindTemplate(const std::string& name);   // logs an error if there is none
template <class T = SceneObject>
Template<T> TemplateNamed(const std::string& name) {
    Template<T> found;
    found.entry = FindTemplate(name);
    return found;
}

// For Create. Return null if there is no template.
SceneObject* CreateCopy(TemplateEntry* entry, SceneObject* parent);  // with the template's own pose
SceneObject* CreateCopy(TemplateEntry* entry, Vector3 position, Quaternion rotation,
                        SceneObject* parent);
void LogNoTemplate(const char* where);

// The template's own object, for reading its values without making a copy; null for none.
const SceneObject* OriginalOf(TemplateEntry* entry);
// Returns the templates named in this template's fields, which its copies may create.
std::vector<Template<>> TemplatesNamedBy(const Template<>& from);

template <class T>
T* ComponentOf(SceneObject* copy) {
    if constexpr (std::is_same_v<T, SceneObject>)
        return copy;
    else
        return copy ? copy->template Get<T>() : nullptr;
}

// Creates a copy. OnCreate runs inside the call and OnFirstFrame later, so that the caller can set
// fields in between. Returns null, with an error logged, if there is no template.
template <class T>
T* Create(const Template<T>& from, SceneObject* parent = nullptr) {
    if (!from) LogNoTemplate(__PRETTY_FUNCTION__);
    return ComponentOf<T>(CreateCopy(from.entry, parent));
}
template <class T>
T* Create(const Template<T>& from, Vector3 position, Quaternion rotation = {},
          SceneObject* parent = nullptr) {
    if (!from) LogNoTemplate(__PRETTY_FUNCTION__);
    return ComponentOf<T>(CreateCopy(from.entry, position, rotation, parent));
}
template <class T>
const T* Original(const Template<T>& of) {
    return ComponentOf<T>(const_cast<SceneObject*>(OriginalOf(of.entry)));
}
