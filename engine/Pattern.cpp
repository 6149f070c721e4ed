#include <algorithm>

#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/Layers.h"
#include "engine/TemplateCopier.h"

std::vector<const Member*> ReadMembers(void* record, const ClassInfo& info, const Json& json,
                                       ContentReader& reader);

Pattern::~Pattern() {
    if (!nodes.empty()) delete nodes.front().object;
}

namespace {
// Reads one file's objects. The keys of an object:
//     base, name, tag, layer, active, position, rotation, scale, components, children, before
class PatternBuilder {
public:
    PatternBuilder(Pattern& pattern, ContentReader& reader) : pattern(pattern), reader(reader) {}

    void Build(const std::string& name, const Json& json, int parent) {
        SceneObject* object = new SceneObject(name);
        int index = int(pattern.nodes.size());
        pattern.nodes.push_back({object, parent, {}});
        if (parent >= 0) object->SetParent(pattern.nodes[parent].object, false);
        reader.owner = object;
        for (const JsonMember& member : json.Members()) ReadKey(*object, member);
        reader.owner = object;
        for (const JsonMember& member : json["components"].Members()) BuildComponent(index, member);
        for (const JsonMember* child : InOrder(json["children"]))
            Build(child->key, child->value, index);
    }

    void ResolveLinks() {
        for (const ContentReader::Link& link : reader.links) {
            SceneObject* found = FindNearest(link.from, link.path);
            if (!found) {
                reader.Fail(Text(link.where, " names \"", link.path, "\", which does not exist"));
                continue;
            }
            if (link.className == TypeName<SceneObject>()) {
                *link.field = Ref<Object>(found);
                continue;
            }
            for (Component* component : found->Components()) {
                const ClassInfo* info = ClassOf(*component);
                if (!info || !info->Is(link.className)) continue;
                *link.field = Ref<Object>(component);
                break;
            }
            if (!*link.field)
                reader.Fail(
                    Text(link.where, " names \"", link.path, "\", which has no ", link.className));
        }
    }

private:
    // In file order, except that a child with a "before" goes right before the one it names.
    std::vector<const JsonMember*> InOrder(const Json& children) {
        std::vector<const JsonMember*> order;
        for (const JsonMember& child : children.Members())
            if (!child.value.IsNull()) order.push_back(&child);
        for (const JsonMember* child : std::vector(order)) {
            const Json& before = child->value["before"];
            if (before.IsNull()) continue;
            std::erase(order, child);
            auto next = std::ranges::find(order, before.Text(), &JsonMember::key);
            if (next == order.end())
                reader.Fail(Text(before.FileAndLine(), ": ", child->key, " has to come before \"",
                                 before.Text(), "\", which is not one of its siblings"));
            order.insert(next, child);
        }
        return order;
    }

    void ReadKey(SceneObject& object, const JsonMember& member) {
        const auto& [key, value] = member;
        reader.key = Text(object.name, ".", key);
        if (key == "name")
            ReadField(object.name, value, reader);
        else if (key == "tag")
            ReadField(object.tag, value, reader);
        else if (key == "layer")
            object.layer = ReadLayer(value);
        else if (key == "active")
            object.SetActive(value.Bool(true));
        else if (key == "position")
            object.SetLocalPosition(Read<Vector3>(value));
        else if (key == "rotation")
            object.SetLocalRotation(Read<Quaternion>(value));
        else if (key == "scale")
            object.SetLocalScale(value.IsNumber() ? Vector3::One() * float(value.Number())
                                                  : Read<Vector3>(value));
        else if (key != "components" && key != "children" && key != "base" && key != "before")
            reader.Fail(
                Text(value.FileAndLine(), ": ", reader.key, " is not a valid key of an object"));
    }

    template <class T>
    T Read(const Json& value) {
        T result;
        ReadField(result, value, reader);
        return result;
    }

    int ReadLayer(const Json& value) {
        if (value.IsInteger()) return value.Int();
        int layer = LayerNamed(value.Text());
        if (layer < 0) reader.ReportMismatch(value, "a layer's name or number");
        return std::max(layer, 0);
    }

    // The key is the class; a second one of the same class is written "SphereCollider 2".
    void BuildComponent(int index, const JsonMember& member) {
        if (member.value.IsNull()) return;
        const ClassInfo* info =
            FindClass(std::string_view(member.key).substr(0, member.key.find(' ')));
        SceneObject* object = pattern.nodes[index].object;
        if (!info || !info->create || !info->Is(TypeName<Component>())) {
            reader.Fail(Text(member.value.FileAndLine(), ": ", object->name,
                             " has a component of the unknown class ", member.key));
            return;
        }
        Component* component = TemplateCopier::CreateComponent(*object, *info);
        Json fields = member.value;
        if (const Json* enabled = fields.Find("enabled")) {
            component->SetEnabled(enabled->Bool(true));
            fields.Remove("enabled");
        }
        reader.key = info->name;
        std::vector<const Member*> read = ReadMembers(component, *info, fields, reader);
        FillTemplates(*component, *info, read);
        pattern.nodes[index].parts.push_back({component, info, std::move(read)});
    }

    // A template field missing from the file gets the template with the field's own name, if there
    // is one: "SniperBullet", or "Heart" for `HeartPrefab`.
    void FillTemplates(Component& component, const ClassInfo& info,
                       std::vector<const Member*>& read) {
        for (const ClassInfo* at = &info; at; at = at->Base()) {
            for (const Member& member : at->members) {
                if (!member.kind || !member.kind->isTemplate ||
                    std::find(read.begin(), read.end(), &member) != read.end())
                    continue;
                std::string name(member.name);
                if (name.ends_with("Prefab") && !Content::FindFile("templates", name))
                    name.resize(name.size() - 6);
                if (!Content::FindFile("templates", name)) continue;
                member.kind->read(reinterpret_cast<char*>(&component) + member.offset, Json(name),
                                  reader);
                read.push_back(&member);
            }
        }
    }

    // Finds the object of that name nearest to `from`: below it first, then among its parents and
    // what is below them.
    static SceneObject* FindNearest(SceneObject* from, const std::string& path) {
        if (path == ".") return from;
        for (SceneObject* at = from; at; at = at->Parent()) {
            if (SceneObject* found = at->FindChild(path)) return found;
            if (at->Parent() && at->name == path) return at;
        }
        return nullptr;
    }

    Pattern& pattern;
    ContentReader& reader;
};
}  // namespace

// Either "base": "Enemy", or a list in which later bases win.
static std::vector<std::string> BasesOf(const Json& node) {
    const Json& base = node["base"];
    if (!base.IsList())
        return base.IsNull() ? std::vector<std::string>{} : std::vector{base.Text()};
    std::vector<std::string> names;
    for (const Json& name : base.Items()) names.push_back(name.Text());
    return names;
}

static const Json* FindBase(const std::string& name, bool isScene) {
    for (const char* folder : {"scenes", "templates"})
        if ((isScene || folder == std::string_view("templates")) && Content::FindFile(folder, name))
            return Content::Read(folder, name);
    return nullptr;
}

static Json Resolve(const Json& node, bool isScene, int depth, ContentReport& report) {
    Json own = node;
    if (const Json* children = node.Find("children"))
        for (const JsonMember& child : children->Members())
            if (child.value.IsMap())
                own["children"][child.key] = Resolve(child.value, false, depth + 1, report);
    Json merged = Json::NewMap();
    for (const std::string& name : BasesOf(node)) {
        const Json* base = depth < 50 ? FindBase(name, isScene) : nullptr;
        if (base)
            Content::Merge(merged, Resolve(*base, isScene, depth + 1, report));
        else
            report.Fail(Text(node["base"].FileAndLine(), ": there is no base \"", name, "\""));
    }
    Content::Merge(merged, own);
    return merged;
}

std::unique_ptr<Pattern> BuildPattern(const TemplateEntry& entry, ContentReport& report) {
    const Json* file = Content::Read(entry.isScene ? "scenes" : "templates", entry.name);
    if (!file) {
        report.Fail(Text(entry.name, ".json cannot be read"));
        return nullptr;
    }
    ContentReader reader;
    reader.isBuilding = true;
    auto pattern = std::make_unique<Pattern>();
    PatternBuilder builder(*pattern, reader);
    builder.Build(entry.name, Resolve(*file, entry.isScene, 0, reader), -1);
    builder.ResolveLinks();
    for (const Pattern::Node& node : pattern->nodes) {
        for (const Pattern::Part& part : node.parts) {
            reader.where =
                Text(entry.name, ".json: ", part.info->name, " of ", node.object->name, ": ");
            TemplateCopier::Check(*part.component, reader);
        }
    }
    pattern->templates = std::move(reader.templates);
    report.errors.insert(report.errors.end(), reader.errors.begin(), reader.errors.end());
    return pattern;
}
