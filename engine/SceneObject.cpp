#include "engine/SceneObject.h"

#include <algorithm>

#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/Scenes.h"
#include "engine/Steps.h"

SceneObject* SceneObject::beingBuilt = nullptr;

SceneObject::SceneObject(std::string name) : name(std::move(name)) {}

SceneObject::~SceneObject() {
    for (Component* component : components) delete component;
    for (SceneObject* child : children) delete child;
}

void SceneObject::Destroy() {
    if (!IsAlive()) return;
    ForEachInSubtree([](SceneObject* object) {
        object->MarkDestroyed();
        for (Component* component : object->components) {
            component->MarkDestroyed();
            component->StopAllRoutines();
        }
    });
    NotifyChildrenChanged(parent);
    Scenes::QueueRemoval(this);
}

void SceneObject::DestroyAfter(float seconds) {
    Scenes::ScheduleRemoval(this, seconds);
}

void SceneObject::DestroyNow() {
    Destroy();
    ForEachInSubtree([](SceneObject* object) {
        for (size_t i = 0; i < object->components.size(); ++i) Steps::End(object->components[i]);
    });
}

void SceneObject::SetActive(bool active) {
    if (isActiveSelf == active || !IsAlive()) return;
    isActiveSelf = active;
    NotifyChildrenChanged(parent);
    ApplyActivity(!parent || parent->isActive);
}

void SceneObject::ApplyActivity(bool parentIsActive) {
    // Sets all flags first, so that no hook sees a half-active tree.
    std::vector<Component*> changed;
    auto apply = [&](auto& self, SceneObject* object, bool above) -> void {
        bool now = above && object->isActiveSelf;
        if (now == object->isActive) return;
        object->isActive = now;
        changed.insert(changed.end(), object->components.begin(), object->components.end());
        for (SceneObject* child : object->children) self(self, child, now);
    };
    apply(apply, this, parentIsActive);
    if (isActive) {
        Steps::Wake(std::move(changed));
        return;
    }
    for (Component* component : changed) {
        Steps::UpdateEnabledState(component);
        if (!component->object->isActive) component->StopAllRoutines();
    }
}

void SceneObject::SetParent(SceneObject* newParent, bool keepsWorldPose) {
    if (!IsAlive() || newParent == parent) return;
    for (SceneObject* above = newParent; above; above = above->parent)
        if (above == this)
            return LogError("\"", name, "\" cannot become a child of itself or its descendants");
    Pose before = World();
    Attach(newParent);
    if (keepsWorldPose) {
        local.scale =
            parent ? Vector3{before.scale.x / parent->Scale().x, before.scale.y / parent->Scale().y,
                             before.scale.z / parent->Scale().z}
                   : before.scale;
        SetRotation(before.rotation);
        SetPosition(before.position);
    }
    if (newParent && !newParent->IsAlive()) return Destroy();
    ApplyActivity(!parent || parent->isActive);
}

void SceneObject::Attach(SceneObject* newParent) {
    if (parent) std::erase(parent->children, this);
    NotifyChildrenChanged(parent);
    parent = newParent;
    if (parent) parent->children.push_back(this);
    NotifyChildrenChanged(parent);
    PoseChanged();
}

void SceneObject::SetChildIndex(int index) {
    if (!parent) return;
    auto& siblings = parent->children;
    std::erase(siblings, this);
    siblings.insert(siblings.begin() + std::clamp(index, 0, int(siblings.size())), this);
    NotifyChildrenChanged(parent);
}

SceneObject* SceneObject::FindChild(std::string_view path) const {
    size_t slash = path.find('/');
    std::string_view first = path.substr(0, slash);
    for (SceneObject* child : children) {
        if (!child->IsAlive() || child->name != first) continue;
        if (slash == path.npos) return child;
        if (SceneObject* found = child->FindChild(path.substr(slash + 1))) return found;
    }
    return nullptr;
}

SceneObject* SceneObject::Root() {
    SceneObject* root = this;
    while (root->parent) root = root->parent;
    return root;
}

std::vector<SceneObject*>& SceneObject::Moved() {
    static std::vector<SceneObject*> moved;
    return moved;
}

void SceneObject::PoseChanged() {
    if (isStale) return;  // then so are the children
    isStale = true;
    if (!colliders.empty()) Moved().push_back(this);
    for (SceneObject* child : children) child->PoseChanged();
}

const SceneObject::Pose& SceneObject::World() const {
    if (!isStale) return world;
    if (positionRule) local.position = positionRule->Place(local.position);
    isStale = false;
    if (!parent) return world = local;
    const Pose& above = parent->World();
    world.position = above.position + above.rotation * (above.scale * local.position);
    world.rotation = above.rotation * local.rotation;
    world.scale = above.scale * local.scale;
    return world;
}

void SceneObject::SetPosition(Vector3 position) {
    SetLocalPosition(parent ? parent->ToLocal(position) : position);
}
void SceneObject::SetRotation(Quaternion rotation) {
    SetLocalRotation(parent ? parent->Rotation().Inverse() * rotation : rotation);
}
void SceneObject::SetLocalPosition(Vector3 position) {
    local.position = position;
    if (positionRule) positionRule->OnPlaced(position);
    PoseChanged();
}
void SceneObject::SetLocalRotation(Quaternion rotation) {
    local.rotation = rotation;
    PoseChanged();
}
void SceneObject::SetLocalScale(Vector3 scale) {
    local.scale = scale;
    PoseChanged();
}

Vector3 SceneObject::ToWorld(Vector3 localPoint) const {
    const Pose& pose = World();
    return pose.position + pose.rotation * (pose.scale * localPoint);
}

Vector3 SceneObject::ToLocal(Vector3 worldPoint) const {
    const Pose& pose = World();
    Vector3 turned = pose.rotation.Inverse() * (worldPoint - pose.position);
    auto divide = [](float a, float b) { return b != 0 ? a / b : 0; };
    return {divide(turned.x, pose.scale.x), divide(turned.y, pose.scale.y),
            divide(turned.z, pose.scale.z)};
}

Component* SceneObject::Adopt(Component* component) {
    component->order = component->Order();
    components.push_back(component);
    if (number > 0) Scenes::Enter(component);
    hooks = 0xff;
    if (isActive) Steps::Wake({component});
    if (!IsAlive()) component->Destroy();
    return component;
}

Component* SceneObject::Add(std::string_view className) {
    const ClassInfo* info = FindClass(className);
    if (!info || !info->create || !info->Is(TypeName<Component>())) {
        LogError("there is no component class ", className);
        return nullptr;
    }
    beingBuilt = this;
    return Adopt(static_cast<Component*>(info->create()));
}
