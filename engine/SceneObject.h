// An object of the scene: a name, a place in the tree, a pose and components.
#pragma once

#include <string>
#include <vector>

#include "engine/Component.h"
#include "engine/Math.h"

// Decides where its object stands below the parent; the rectangles of the interface do.
class PlaceRule {
public:
    virtual Vector3 Place(Vector3 last) = 0;      // where it stands now
    virtual void OnPlaced(Vector3 position) = 0;  // code moved the object there
    virtual void OnChildrenChanged() = 0;         // one came, went, woke, slept or changed its turn

protected:
    ~PlaceRule() = default;
};

class SceneObject : public Object {
public:
    explicit SceneObject(std::string name);
    ~SceneObject() override;

    std::string name;
    std::string tag = "Untagged";
    int layer = 0;

    void Destroy() override;           // with its children
    void DestroyAfter(float seconds);  // of game time
    void DestroyNow();                 // its last hooks run inside the call
    // Scene loads spare it. Counts for objects without a parent; children go where their parent
    // goes.
    void KeepAcrossScenes() { isKept = true; }
    bool IsKept() const { return isKept; }

    // Its own flag, and whether every parent's is set too.
    bool IsActiveSelf() const { return isActiveSelf; }
    bool IsActive() const { return isActive; }
    void SetActive(bool active);

    // Tree. The world pose stays unless told otherwise.
    SceneObject* Parent() const { return parent; }
    void SetParent(SceneObject* newParent, bool keepsWorldPose = true);
    const std::vector<SceneObject*>& Children() const { return children; }
    void SetChildIndex(int index);                        // its place among the parent's children
    SceneObject* FindChild(std::string_view path) const;  // "Body/Head"; null when there is none
    SceneObject* Root();

    // Pose in the world.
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

    // Pose below the parent.
    const Vector3& LocalPosition() const {
        if (placeRule) World();  // brings the place up to date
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
    // On this object or below it, parents before their children; inactive objects only when asked.
    template <class T>
    T* GetInChildren(bool withInactive = false) const;
    template <class T>
    std::vector<T*> GetAllInChildren(bool withInactive = false) const;
    // On this object or the nearest parent that has one.
    template <class T>
    T* GetInParents() const;
    const std::vector<Component*>& Components() const { return components; }

    // A component added later: its creation hook runs inside the call.
    template <class T>
    T* Add();
    Component* Add(std::string_view className);

    // What physics has here while it is switched on. An object with colliders is listed at each
    // move after its pose was last read.
    class Body* body = nullptr;
    std::vector<Collider*> colliders;
    static std::vector<SceneObject*>& Moved();

    PlaceRule* placeRule = nullptr;  // for the interface's rectangles
    void PoseChanged();              // the rule has another answer now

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
    static void TellChildrenChanged(SceneObject* parent) {
        if (parent && parent->placeRule) parent->placeRule->OnChildrenChanged();
    }
    void Attach(SceneObject* newParent);
    void ApplyActivity(bool parentIsActive);
    template <class Do>
    void ForEachBelow(Do&& act);
    static SceneObject* beingBuilt;  // whose component is constructed now
    Component* Adopt(Component* component);

    mutable Pose local;
    mutable Pose world;
    mutable bool isStale = false;  // `world` is older than `local`; then so are all children's
    bool isActiveSelf = true;
    bool isActive = true;
    bool isKept = false;
    uint8_t steps = 0xff;  // those that some component may have
    uint64_t number = 0;   // lower for older ones, 0 outside the scenes
    SceneObject* parent = nullptr;
    std::vector<SceneObject*> children;
    std::vector<Component*> components;
};

template <class Do>
void SceneObject::ForEachBelow(Do&& act) {
    act(this);
    for (SceneObject* child : children) child->ForEachBelow(act);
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
