// An object in the scene: a name, a position in the tree, a pose and components.
#pragma once

#include <string>
#include <vector>

#include "engine/Component.h"
#include "engine/Math.h"

// Determines the position of its object relative to the parent; implemented by UI rectangles.
class PositionRule {
public:
    virtual Vector3 Place(Vector3 last) = 0;      // returns the current position
    virtual void OnPlaced(Vector3 position) = 0;  // called when code has moved the object
    virtual void OnChildrenChanged() = 0;  // one was added, removed, (de)activated or reordered

protected:
    ~PositionRule() = default;
};

class SceneObject : public Object {
public:
    explicit SceneObject(std::string name);
    ~SceneObject() override;

    std::string name;
    std::string tag = "Untagged";
    int layer = 0;

    void Destroy() override;           // including its children
    void DestroyAfter(float seconds);  // of game time
    void DestroyNow();                 // its last hooks run inside the call
    // Keeps the object when another scene is loaded. Only matters for objects without a parent;
    // children stay or go with theirs.
    void KeepAcrossScenes() { isKept = true; }
    bool IsKept() const { return isKept; }

    // An object is active if its own flag (IsActiveSelf) and those of all its parents are set.
    bool IsActiveSelf() const { return isActiveSelf; }
    bool IsActive() const { return isActive; }
    void SetActive(bool active);

    // Tree. By default, SetParent keeps the world pose.
    SceneObject* Parent() const { return parent; }
    void SetParent(SceneObject* newParent, bool keepsWorldPose = true);
    const std::vector<SceneObject*>& Children() const { return children; }
    void SetChildIndex(int index);                        // its index among the parent's children
    SceneObject* FindChild(std::string_view path) const;  // "Body/Head"; null when there is none
    SceneObject* Root();

    // World pose.
    Vector3 Position() const { return World().position; }
    Quaternion Rotation() const { return World().rotation; }
    Vector3 Scale() const { return World().scale; }
    void SetPosition(Vector3 position);
    void SetRotation(Quaternion rotation);
    Vector3 Forward() const { return Rotation() * Vector3::Forward(); }
    Vector3 Right() const { return Rotation() * Vector3::Right(); }
    Vector3 Up() const { return Rotation() * Vector3::Up(); }
    Vector3 ToWorld(Vector3 localPoint) const;
    Vector3 ToLocal(Vector3 worldPoint) const;

    // Pose relative to the parent.
    const Vector3& LocalPosition() const {
        if (positionRule) World();  // updates the position
        return local.position;
    }
    const Quaternion& LocalRotation() const { return local.rotation; }
    const Vector3& LocalScale() const { return local.scale; }
    void SetLocalPosition(Vector3 position);
    void SetLocalRotation(Quaternion rotation);
    void SetLocalScale(Vector3 scale);

    // Components of a class or interface: the first one, or null.
    template <class T>
    T* Get() const;
    template <class T>
    std::vector<T*> GetAll() const;
    // Searches this object and everything below it, parents before children; inactive objects only
    // on request.
    template <class T>
    T* GetInChildren(bool withInactive = false) const;
    template <class T>
    std::vector<T*> GetAllInChildren(bool withInactive = false) const;
    // Searches this object, then its parents, nearest first.
    template <class T>
    T* GetInParents() const;
    const std::vector<Component*>& Components() const { return components; }

    // Adds a component; its OnCreate runs inside the call.
    template <class T>
    T* Add();
    Component* Add(std::string_view className);

    // The enabled physics components of this object. When an object with colliders moves, it is
    // added to Moved(), for ColliderGrid to update it.
    class Body* body = nullptr;
    std::vector<Collider*> colliders;
    static std::vector<SceneObject*>& Moved();

    PositionRule* positionRule = nullptr;  // set by UI rectangles
    void PoseChanged();                    // call when the rule would give a different position

private:
    friend class Component;
    friend class Scenes;
    friend class Steps;
    friend class TemplateCopier;

    struct Pose {
        Vector3 position;
        Quaternion rotation;
        Vector3 scale = Vector3::One();
    };

    const Pose& World() const;
    static void NotifyChildrenChanged(SceneObject* parent) {
        if (parent && parent->positionRule) parent->positionRule->OnChildrenChanged();
    }
    void Attach(SceneObject* newParent);
    void ApplyActivity(bool parentIsActive);
    template <class Do>
    void ForEachInSubtree(Do&& act);
    static SceneObject* beingBuilt;  // the object whose component is being constructed
    Component* Adopt(Component* component);

    mutable Pose local;
    mutable Pose world;
    mutable bool isStale = false;  // `world` is out of date; then all children's are too
    bool isActiveSelf = true;
    bool isActive = true;
    bool isKept = false;
    uint8_t hooks = 0xff;  // hooks that some component may have
    uint64_t number = 0;   // lower for older objects, 0 outside the scene
    SceneObject* parent = nullptr;
    std::vector<SceneObject*> children;
    std::vector<Component*> components;
};

template <class Do>
void SceneObject::ForEachInSubtree(Do&& act) {
    act(this);
    for (SceneObject* child : std::vector(children))  // last hooks may add or reorder some
        child->ForEachInSubtree(act);
}

template <class T>
T* SceneObject::Get() const {
    for (Component* component : components)
        if (component->IsAlive())
            if (T* found = component->As<T>()) return found;
    return nullptr;
}

template <class T>
std::vector<T*> SceneObject::GetAll() const {
    std::vector<T*> all;
    for (Component* component : components)
        if (component->IsAlive())
            if (T* found = component->As<T>()) all.push_back(found);
    return all;
}

template <class T>
T* SceneObject::GetInChildren(bool withInactive) const {
    if (T* found = Get<T>()) return found;
    for (SceneObject* child : children) {
        if (!child->IsAlive() || (!withInactive && !child->isActiveSelf)) continue;
        if (T* found = child->GetInChildren<T>(withInactive)) return found;
    }
    return nullptr;
}

template <class T>
std::vector<T*> SceneObject::GetAllInChildren(bool withInactive) const {
    std::vector<T*> all = GetAll<T>();
    for (SceneObject* child : children) {
        if (!child->IsAlive() || (!withInactive && !child->isActiveSelf)) continue;
        std::vector<T*> below = child->GetAllInChildren<T>(withInactive);
        all.insert(all.end(), below.begin(), below.end());
    }
    return all;
}

template <class T>
T* SceneObject::GetInParents() const {
    for (const SceneObject* at = this; at; at = at->parent)
        if (T* found = at->Get<T>()) return found;
    return nullptr;
}

template <class T>
T* SceneObject::Add() {
    beingBuilt = this;
    return static_cast<T*>(Adopt(new T));
}
