#include "engine/Describe.h"

#include <strings.h>
#include <algorithm>
#include <cstring>
#include <typeindex>

#include "engine/Content.h"
#include "engine/Log.h"
#include "engine/SceneObject.h"
#include "engine/TemplateCopier.h"

namespace {
struct TypeRegistry {
    std::unordered_map<std::string_view, ClassInfo*> byName, byShortName;
    std::unordered_map<std::type_index, ClassInfo*> byType;
    std::vector<const ClassInfo*> all;
    std::map<std::string_view, std::vector<std::pair<std::string_view, int64_t>>> enums;
};
}  // namespace

static TypeRegistry& Registry() {
    static auto* known = new TypeRegistry;  // filled before main, by every source file
    return *known;
}

// Takes the first name off "a, b, c". The names never contain template arguments.
static std::string_view TakeName(std::string_view& names) {
    size_t comma = std::min(names.find(','), names.size());
    std::string_view name = names.substr(0, comma);
    names.remove_prefix(std::min(comma + 1, names.size()));
    while (!name.empty() && name.front() == ' ') name.remove_prefix(1);
    while (!name.empty() && name.back() == ' ') name.remove_suffix(1);
    return name;
}

bool AddClass(std::string_view name, const std::type_info& type, std::string_view baseName,
              void* (*create)(), std::string_view memberNames,
              std::initializer_list<Member> members) {
    TypeRegistry& known = Registry();
    ClassInfo*& info = known.byName[name];
    if (!info) {
        info = new ClassInfo;
        info->name = name;
        info->create = create;
        known.byType[type] = info;
        known.byShortName.emplace(info->ShortName(), info);
        known.all.push_back(info);
    }
    if (baseName != "void") info->baseName = baseName;
    for (Member member : members) {
        member.name = TakeName(memberNames);
        info->members.push_back(member);
    }
    return true;
}

bool AddEnum(std::string_view name, std::string_view valueNames,
             std::initializer_list<int64_t> values) {
    auto& enumeration = Registry().enums[name];
    for (int64_t value : values) enumeration.emplace_back(TakeName(valueNames), value);
    return true;
}

const ClassInfo* ClassInfo::Base() const {
    return baseName.empty() ? nullptr : FindClass(baseName);
}

bool ClassInfo::Is(std::string_view className) const {
    for (const ClassInfo* info = this; info; info = info->Base())
        if (info->name == className || info->baseName == className) return true;
    return false;
}

const Member* ClassInfo::Find(std::string_view member) const {
    for (const ClassInfo* info = this; info; info = info->Base())
        for (const Member& candidate : info->members)
            if (candidate.name == member) return &candidate;
    return nullptr;
}

std::string_view ClassInfo::ShortName() const {
    size_t colons = name.rfind("::");
    return std::string_view(name).substr(colons == name.npos ? 0 : colons + 2);
}

const ClassInfo* FindClass(std::string_view name) {
    TypeRegistry& known = Registry();
    if (auto found = known.byName.find(name); found != known.byName.end()) return found->second;
    auto found = known.byShortName.find(name);
    return found != known.byShortName.end() ? found->second : nullptr;
}

const ClassInfo* FindClass(const std::type_info& type) {
    auto found = Registry().byType.find(type);
    return found != Registry().byType.end() ? found->second : nullptr;
}

std::vector<const ClassInfo*> AllClasses() {
    return Registry().all;
}

std::string_view EnumName(std::string_view enumeration, int64_t value) {
    auto found = Registry().enums.find(enumeration);
    if (found == Registry().enums.end()) return "";
    for (auto& [name, candidate] : found->second)
        if (candidate == value) return name;
    return "";
}

bool EnumValue(std::string_view enumeration, std::string_view name, int64_t& value) {
    auto found = Registry().enums.find(enumeration);
    if (found == Registry().enums.end()) return false;
    for (auto& [candidate, number] : found->second)
        if (candidate == name) return value = number, true;
    return false;
}

// ---- calls by name ----

std::string_view Value::KindName() const {
    static constexpr std::string_view names[] = {"none",   "bool",     "int",    "float", "text",
                                                 "vector", "rotation", "object", "list"};
    return names[held.index()];
}

bool FitsClass(const Ref<Object>& object, std::string_view className) {
    if (!object) return true;  // null fits every class
    if (className == TypeName<Object>()) return true;
    if (dynamic_cast<SceneObject*>(object.target)) return className == TypeName<SceneObject>();
    const ClassInfo* info = FindClass(typeid(*object.target));
    return info && info->Is(className);
}

static const Member* FindOperation(const Object& target, std::string_view name) {
    const ClassInfo* info = FindClass(typeid(target));
    const Member* member = info ? info->Find(name) : nullptr;
    return member && member->call ? member : nullptr;
}

bool HasOperation(const Object& target, std::string_view operation) {
    return FindOperation(target, operation);
}

bool Call(Object& target, std::string_view operation, const Values& values) {
    const ClassInfo* info = FindClass(typeid(target));
    std::string className = info ? info->name : "a class without DESCRIBE";
    const Member* member = FindOperation(target, operation);
    if (!member) {
        LogError(className, " has no operation ", operation);
        return false;
    }
    std::string expected;
    if (member->call(target, member->method, values, expected)) return true;
    std::string given;
    for (const Value& value : values) given += Text(given.empty() ? "" : ", ", value.KindName());
    LogError(className, ".", operation, ": takes (", expected, "), was given (", given, ")");
    return false;
}

int Send(SceneObject& object, std::string_view operation, const Values& values) {
    int receivers = 0;
    std::vector<Component*> components = object.Components();
    for (Component* component : components)
        if (component->IsAlive() && HasOperation(*component, operation))
            receivers += Call(*component, operation, values);
    return receivers;
}

// ---- reading and writing ----

static const Member* FindField(const ClassInfo& info, std::string_view key, bool anyCase) {
    for (const ClassInfo* at = &info; at; at = at->Base())
        for (const Member& member : at->members)
            if (member.kind && member.name.size() == key.size() &&
                (anyCase ? strncasecmp(member.name.data(), key.data(), key.size()) == 0
                         : member.name == key))
                return &member;
    return nullptr;
}

static std::string FieldsOf(const ClassInfo& info) {
    std::string names;
    for (const ClassInfo* at = &info; at; at = at->Base())
        for (const Member& member : at->members)
            if (member.kind) names += Text(names.empty() ? "" : ", ", member.name);
    return names.empty() ? "none" : names;
}

std::vector<const Member*> ReadMembers(void* record, const ClassInfo& info, const Json& json,
                                       ContentReader& reader) {
    std::vector<const Member*> read;
    std::string outer = reader.key;
    for (const JsonMember& entry : json.Members()) {
        const Member* member = FindField(info, entry.key, false);
        if (!member && !reader.isStrict) {
            member = FindField(info, entry.key, true);
            // An exact match elsewhere in the object wins over one that differs in case.
            if (member && json.Has(member->name)) continue;
        }
        if (!member) {
            if (reader.isStrict && entry.key != "$type")
                reader.Fail(Text(entry.value.FileAndLine(), ": ", info.name, " has no field ",
                                 entry.key, "; it has ", FieldsOf(info)));
            continue;
        }
        reader.key = Text(info.ShortName(), ".", entry.key);
        member->kind->read(static_cast<char*>(record) + member->offset, entry.value, reader);
        read.push_back(member);
    }
    reader.key = outer;
    return read;
}

bool ReadDescribed(void* record, const Json& json, ContentReader& reader,
                   std::string_view className) {
    const ClassInfo* info = FindClass(className);
    if (!info) {
        reader.Fail(Text(reader.key, ": the class ", className, " has no DESCRIBE"));
        return false;
    }
    if (!json.IsMap()) {
        if (reader.isStrict || !json.IsNull()) reader.ReportMismatch(json, "a map");
        return false;
    }
    ReadMembers(record, *info, json, reader);
    return true;
}

bool ReadLenient(void* record, const Json& json, std::string_view className) {
    ContentReader reader;
    reader.isStrict = false;
    bool isRead = ReadDescribed(record, json, reader, className);
    for (const std::string& error : reader.errors) LogError(error);
    return isRead && reader.errors.empty();
}

static void WriteMembers(Json& json, const void* record, const ClassInfo& info) {
    if (const ClassInfo* base = info.Base()) WriteMembers(json, record, *base);
    for (const Member& member : info.members)
        if (member.kind)
            json[member.name] =
                member.kind->write(static_cast<const char*>(record) + member.offset);
}

Json WriteDescribed(const void* record, std::string_view className) {
    Json json = Json::NewMap();
    if (const ClassInfo* info = FindClass(className))
        WriteMembers(json, record, *info);
    else
        LogError("the class ", className, " has no DESCRIBE");
    return json;
}

Json WriteTagged(const void* record, const ClassInfo* info) {
    if (!info) return {};
    Json json = Json::NewMap();
    json["$type"] = info->ShortName();
    WriteMembers(json, record, *info);
    return json;
}

const ClassInfo* ReadTypeTag(const Json& json, ContentReader& reader, std::string_view baseName) {
    const std::string& tag = json["$type"].Text();
    // A tag may carry more than the class name: enclosing scopes, or the library it came from.
    std::string_view name = std::string_view(tag).substr(0, tag.find(','));
    name.remove_prefix(std::min(name.find_last_of(".+:") + 1, name.size()));
    const ClassInfo* info = FindClass(tag.empty() ? baseName : name);
    if (info && info->create && info->Is(baseName)) return info;
    reader.ReportMismatch(json["$type"], Text("the name of a class derived from ", baseName));
    return nullptr;
}

static void RelinkMembers(void* record, const ClassInfo& info) {
    if (const ClassInfo* base = info.Base()) RelinkMembers(record, *base);
    for (const Member& member : info.members)
        if (member.kind && member.kind->relink)
            member.kind->relink(static_cast<char*>(record) + member.offset);
}

void RelinkDescribed(void* record, std::string_view className) {
    if (const ClassInfo* info = FindClass(className)) RelinkMembers(record, *info);
}

void RelinkReference(Ref<Object>& field) {
    TemplateCopier::Relink(field);
}

void ReadReference(Ref<Object>& field, const Json& json, ContentReader& reader,
                   std::string_view className) {
    if (json.IsNull()) return;
    if (!json.IsText() || !reader.isBuilding)
        return reader.ReportMismatch(json, "the path of an object");
    reader.links.push_back({&field, std::string(className), json.Text(),
                            Text(json.FileAndLine(), ": ", reader.key), reader.owner});
}

void ReadTemplateName(TemplateEntry*& entry, const Json& json, ContentReader& reader,
                      std::string_view) {
    entry = nullptr;
    if (json.IsNull()) return;
    if (json.IsText() && Content::FindFile("templates", json.Text()))
        reader.templates.push_back(entry = FindTemplate(json.Text()));
    else
        reader.ReportMismatch(json, "the name of a template");
}

void ReadEnum(void* field, size_t size, const Json& json, ContentReader& reader,
              std::string_view name) {
    int64_t value = json.Int64();
    if (!json.IsNumber() && !EnumValue(name, json.Text(), value)) {
        std::string names;
        for (auto& [known, number] : Registry().enums[name])
            names += Text(names.empty() ? "" : ", ", known);
        return reader.ReportMismatch(json, "one of " + names);
    }
    std::memcpy(field, &value, size);  // the low bytes come first
}

Json WriteEnum(int64_t value) {
    return value;
}

const Json* ExpectList(const Json& json, ContentReader& reader) {
    if (json.IsList()) return &json;
    if (reader.isStrict || !json.IsNull()) reader.ReportMismatch(json, "a list");
    return nullptr;
}

const Json* ExpectMap(const Json& json, ContentReader& reader) {
    if (json.IsMap()) return &json;
    if (reader.isStrict || !json.IsNull()) reader.ReportMismatch(json, "a map");
    return nullptr;
}

void ReadField(bool& field, const Json& json, ContentReader& reader) {
    if (json.IsBool())
        field = json.Bool();
    else if (json.IsInteger() && !reader.isStrict)
        field = json.Int64() != 0;
    else
        reader.ReportMismatch(json, "true or false");
}

template <class Number>
static void ReadWhole(Number& field, const Json& json, ContentReader& reader) {
    bool isWhole =
        json.IsInteger() || (json.IsNumber() && json.Number() == std::trunc(json.Number()));
    if (isWhole || (json.IsNumber() && !reader.isStrict))
        field = Number(json.Int64());
    else
        reader.ReportMismatch(json, "a whole number");
}
void ReadField(int& field, const Json& json, ContentReader& reader) {
    int64_t whole = field;
    ReadWhole(whole, json, reader);
    field = Json(whole).Int();
}
void ReadField(int64_t& field, const Json& json, ContentReader& reader) {
    ReadWhole(field, json, reader);
}

template <class Number>
static void ReadNumber(Number& field, const Json& json, ContentReader& reader) {
    if (json.IsNumber())
        field = Number(json.Number());
    else
        reader.ReportMismatch(json, "a number");
}
void ReadField(float& field, const Json& json, ContentReader& reader) {
    ReadNumber(field, json, reader);
}
void ReadField(double& field, const Json& json, ContentReader& reader) {
    ReadNumber(field, json, reader);
}

void ReadField(std::string& field, const Json& json, ContentReader& reader) {
    if (json.IsText())
        field = json.Text();
    else if (json.IsNull() && !reader.isStrict)
        field.clear();
    else
        reader.ReportMismatch(json, "a string");
}

void ReadField(std::vector<bool>& field, const Json& json, ContentReader& reader) {
    const Json* list = ExpectList(json, reader);
    if (!list) return;
    field.clear();
    for (const Json& item : list->Items()) field.push_back(item.Bool());
}

// Numbers in a list, or by name: [1, 2, 3] or {"x": 1, "y": 2, "z": 3}.
template <size_t Size>
static bool ReadNumbers(std::array<float, Size>& numbers, const char* names, const Json& json,
                        ContentReader& reader, std::string_view wanted) {
    if (json.IsMap()) {
        for (size_t i = 0; i < Size; ++i)
            numbers[i] = float(json[std::string_view(names + i, 1)].Number());
        return true;
    }
    bool isFine = json.IsList() && json.Size() == Size;
    for (size_t i = 0; isFine && i < Size; ++i) {
        isFine = json.At(i).IsNumber();
        numbers[i] = float(json.At(i).Number());
    }
    if (!isFine) reader.ReportMismatch(json, wanted);
    return isFine;
}

void ReadField(Vector2& field, const Json& json, ContentReader& reader) {
    std::array<float, 2> n;
    if (ReadNumbers(n, "xy", json, reader, "two numbers")) field = {n[0], n[1]};
}
void ReadField(Vector3& field, const Json& json, ContentReader& reader) {
    std::array<float, 3> n;
    if (ReadNumbers(n, "xyz", json, reader, "three numbers")) field = {n[0], n[1], n[2]};
}
void ReadField(Quaternion& field, const Json& json, ContentReader& reader) {
    std::array<float, 3> n;
    if (ReadNumbers(n, "xyz", json, reader, "three angles"))
        field = Quaternion::Euler(n[0], n[1], n[2]);
}
void ReadField(Color& field, const Json& json, ContentReader& reader) {
    const std::string& text = json.Text();
    if (text.size() == 7 || text.size() == 9) {
        char* end = nullptr;
        unsigned long long value = std::strtoull(text.c_str() + 1, &end, 16);
        if (text[0] == '#' && !*end) {
            field = text.size() == 7
                        ? Color::FromHex(unsigned(value))
                        : Color::FromHex(unsigned(value >> 8), float(value & 255) / 255.0f);
            return;
        }
    }
    std::array<float, 4> n{1, 1, 1, 1};
    if (ReadNumbers(n, "rgba", json, reader, "a colour like \"#FF7A33\""))
        field = {n[0], n[1], n[2], n[3]};
}

Json WriteField(const Vector2& field) {
    return Json::List{field.x, field.y};
}
Json WriteField(const Vector3& field) {
    return Json::List{field.x, field.y, field.z};
}
Json WriteField(const Quaternion& field) {
    return WriteField(field.EulerAngles());
}
Json WriteField(const Color& field) {
    return Json::List{field.r, field.g, field.b, field.a};
}
