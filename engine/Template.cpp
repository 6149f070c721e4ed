#include "engine/Template.h"

#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/Scenes.h"
#include "engine/Steps.h"
#include "engine/TemplateCopier.h"

TemplateEntry::TemplateEntry(std::string name, bool isScene)
    : name(std::move(name)), isScene(isScene) {}
TemplateEntry::~TemplateEntry() = default;

// Never freed: when the program exits, the lists that contain its components are already gone.
using Entries = std::unordered_map<std::string, std::unique_ptr<TemplateEntry>>;
static std::array<Entries, 2>& byName = *new std::array<Entries, 2>;

static TemplateEntry* FindEntry(const std::string& name, bool isScene) {
    auto& entry = byName[isScene][name];
    if (entry) return entry.get();
    if (!Content::FindFile(isScene ? "scenes" : "templates", name)) return nullptr;
    entry = std::make_unique<TemplateEntry>(name, isScene);
    return entry.get();
}

TemplateEntry* FindTemplate(const std::string& name) {
    TemplateEntry* entry = FindEntry(name, false);
    if (!entry) Content::ReportError(Text("there is no template \"", name, "\""));
    return entry;
}

static bool IsReady(TemplateEntry& entry) {
    if (entry.pattern || entry.hasFailed) return entry.pattern != nullptr;
    ContentReport report;
    entry.pattern = BuildPattern(entry, report);
    report.LogErrors();
    entry.hasFailed = !entry.pattern;
    return !entry.hasFailed;
}

TemplateEntry* FindScene(const std::string& name) {
    TemplateEntry* entry = FindEntry(name, true);
    return entry && IsReady(*entry) ? entry : nullptr;
}

const SceneObject* OriginalOf(TemplateEntry* entry) {
    return entry && IsReady(*entry) ? entry->pattern->nodes.front().object : nullptr;
}

std::vector<Template<>> TemplatesNamedBy(const Template<>& from) {
    std::vector<Template<>> named;
    if (from && IsReady(*from.entry))
        for (TemplateEntry* entry : from.entry->pattern->templates)
            named.emplace_back().entry = entry;
    return named;
}

const std::string& NameOf(const TemplateEntry* entry) {
    static const std::string none;
    return entry ? entry->name : none;
}

void ForgetPatterns() {
    for (auto& kind : byName) {
        for (auto& [name, entry] : kind) {
            if (!entry) continue;
            entry->pattern = nullptr;
            entry->hasFailed = false;
        }
    }
}

Component* TemplateCopier::CreateComponent(SceneObject& object, const ClassInfo& info) {
    SceneObject::beingBuilt = &object;
    auto* component = static_cast<Component*>(info.create());
    component->order = component->Order();
    object.components.push_back(component);
    return component;
}

std::vector<SceneObject*> TemplateCopier::CopyNodes(const Pattern& pattern) {
    std::vector<SceneObject*> copies;
    copies.reserve(pattern.nodes.size());
    for (const Pattern::Node& node : pattern.nodes) {
        const SceneObject& source = *node.object;
        auto* object = new SceneObject(source.name);
        object->tag = source.tag;
        object->layer = source.layer;
        object->local = source.local;
        object->isStale = true;
        object->isActiveSelf = source.isActiveSelf;
        if (node.parent >= 0) {
            object->parent = copies[node.parent];
            object->parent->children.push_back(object);
        }
        node.object->copy = object;
        copies.push_back(object);

        object->components.reserve(node.parts.size());
        for (const Pattern::Part& part : node.parts) {
            Component* component = CreateComponent(*object, *part.info);
            component->isEnabled = part.component->isEnabled;
            for (const Member* field : part.fields)
                field->kind->copy(reinterpret_cast<char*>(component) + field->offset,
                                  reinterpret_cast<const char*>(part.component) + field->offset);
            part.component->copy = component;
        }
    }
    for (const Pattern::Node& node : pattern.nodes)
        for (const Pattern::Part& part : node.parts)
            for (const Member* field : part.fields)
                if (field->kind->relink)
                    field->kind->relink(reinterpret_cast<char*>(part.component->copy) +
                                        field->offset);
    return copies;
}

void TemplateCopier::Relink(Ref<Object>& field) {
    if (field.target) field = Ref<Object>(field.target->copy);
}

void TemplateCopier::Enter(const std::vector<SceneObject*>& copies) {
    std::vector<Component*> components;
    for (SceneObject* object : copies) {
        Scenes::Enter(object);
        object->isActive = object->isActiveSelf && (!object->parent || object->parent->isActive);
        if (object->isActive)
            components.insert(components.end(), object->components.begin(),
                              object->components.end());
    }
    Steps::Wake(std::move(components));
}

SceneObject* TemplateCopier::Copy(TemplateEntry& entry, SceneObject* parent,
                                  const Vector3* position, const Quaternion* rotation) {
    if (!IsReady(entry)) return nullptr;
    std::vector<SceneObject*> copies = CopyNodes(*entry.pattern);
    SceneObject* root = copies.front();
    root->name += "(Clone)";
    if (parent) {
        root->parent = parent;
        parent->children.push_back(root);
        SceneObject::NotifyChildrenChanged(parent);
    }
    if (rotation) root->SetRotation(*rotation);
    if (position) root->SetPosition(*position);
    Enter(copies);
    if (parent && !parent->IsAlive()) root->Destroy();
    return root;
}

void TemplateCopier::CopyScene(TemplateEntry& scene) {
    std::vector<SceneObject*> copies = CopyNodes(*scene.pattern);
    SceneObject* root = copies.front();
    for (SceneObject* object : root->children) object->parent = nullptr;
    root->children.clear();
    delete root;
    copies.erase(copies.begin());
    Enter(copies);
}

void LogNoTemplate(const char* where) {
    LogError("no template was given to ", where);
}

SceneObject* CreateCopy(TemplateEntry* entry, SceneObject* parent) {
    return entry ? TemplateCopier::Copy(*entry, parent, nullptr, nullptr) : nullptr;
}

SceneObject* CreateCopy(TemplateEntry* entry, Vector3 position, Quaternion rotation,
                        SceneObject* parent) {
    return entry ? TemplateCopier::Copy(*entry, parent, &position, &rotation) : nullptr;
}
