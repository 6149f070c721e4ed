// A template is an object as its content file describes it; copies of it are what the game creates.
#pragma once

#include <string>
#include <vector>

#include "engine/Math.h"

class Component;
class SceneObject;
struct TemplateEntry;

// The name of a template whose root carries a T, or of any template. Empty until set.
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
TemplateEntry* FindTemplate(const std::string& name);   // logs an error when there is none
template <class T = SceneObject>
Template<T> TemplateNamed(const std::string& name) {
    Template<T> found;
    found.entry = FindTemplate(name);
    return found;
}

// Makes a copy: its creation hooks run inside the call, its first frame comes later, so that the
// creator can set fields in between. Null, with an error logged, when the template is none.
SceneObject* CreateCopy(TemplateEntry* entry, SceneObject* parent);  // placed as the template says
SceneObject* CreateCopy(TemplateEntry* entry, Vector3 position, Quaternion rotation,
                        SceneObject* parent);

// What a template says, for those who want to know without making a copy; null for none.
const SceneObject* OriginalOf(TemplateEntry* entry);
// Those that its fields name: what its copies may create.
std::vector<Template<>> TemplatesNamedBy(const Template<>& from);

template <class T>
T* PartOf(SceneObject* copy) {
    if constexpr (std::is_same_v<T, SceneObject>)
        return copy;
    else
        return copy ? copy->template Get<T>() : nullptr;
}
template <class T>
T* Create(const Template<T>& from, SceneObject* parent = nullptr) {
    return PartOf<T>(CreateCopy(from.entry, parent));
}
template <class T>
T* Create(const Template<T>& from, Vector3 position, Quaternion rotation = {},
          SceneObject* parent = nullptr) {
    return PartOf<T>(CreateCopy(from.entry, position, rotation, parent));
}
template <class T>
const T* Original(const Template<T>& of) {
    return PartOf<T>(const_cast<SceneObject*>(OriginalOf(of.entry)));
}
