// Reflection. Classes describe themselves once, with one line in their source file:
//     DESCRIBE(Heart, Component, tossAngle, landingRadius, target, Land)
// names the class, its nearest described base (void for none), and its fields and operations,
// private ones included. This is what lets content files set values, records be stored as JSON,
// operations be called by name, and classes be looked up at run time. DESCRIBE_MORE adds members if
// one line cannot hold them all; DESCRIBE_ENUM(GamePause, YES, NO) names the values of an
// enumeration.
#pragma once

#include <array>
#include <bit>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <typeinfo>
#include <unordered_map>
#include <vector>

#include "engine/Json.h"
#include "engine/Math.h"
#include "engine/Object.h"
#include "engine/Value.h"

class SceneObject;
class ContentReader;
struct TemplateEntry;
template <class T>
class Template;

// The type's name as the compiler spells it; works for incomplete types too.
template <class T>
constexpr std::string_view TypeName() {
    std::string_view text = __PRETTY_FUNCTION__;
    size_t first = text.find("T = ") + 4;
    return text.substr(first, text.find_first_of(";]", first) - first);
}

// The operations on fields of one type.
struct FieldKind {
    void (*read)(void* field, const Json& value, ContentReader& reader);
    Json (*write)(const void* field);
    void (*copy)(void* to, const void* from);
    void (*relink)(void* field);  // makes references to a template's parts point to the copies
    bool isTemplate = false;
};

using AnyMethod = void (Object::*)();

struct Member {
    std::string_view name;
    size_t offset = 0;                // of a field
    const FieldKind* kind = nullptr;  // null for an operation
    bool (*call)(Object&, AnyMethod, const Values&, std::string& expected) = nullptr;
    AnyMethod method = nullptr;
    // Whether each value has exactly the type the operation takes; `call` is more lenient.
    bool (*fits)(const Values&) = nullptr;
};

struct ClassInfo {
    std::string name;  // such as "Heart" or "GamesparksData::Chapter"
    std::string_view baseName;
    std::vector<Member> members;
    void* (*create)() = nullptr;  // null if it can't be instantiated

    const ClassInfo* Base() const;                      // the direct described base, or null
    bool Is(std::string_view className) const;          // that class or derived from it
    const Member* Find(std::string_view member) const;  // searches the bases too; exact name
    std::string_view ShortName() const;                 // without enclosing scopes
};

const ClassInfo* FindClass(std::string_view name);  // full or short name
const ClassInfo* FindClass(const std::type_info& type);
std::vector<const ClassInfo*> AllClasses();
template <class T>
const ClassInfo* ClassOf(const T& object) {  // by its dynamic type; null if that is not described
    return FindClass(typeid(object));
}
template <class T>
bool IsExactly(const auto& object) {
    return typeid(object) == typeid(T);
}

template <class Base>
bool DerivesDirectlyFrom(
    const auto& object) {  // whether its dynamic type derives directly from Base
    const ClassInfo* info = FindClass(typeid(object));
    return info && info->baseName == TypeName<Base>();
}

// Calls an operation by name. Logs an error and returns false if there is none or the values don't
// fit.
bool Call(Object& target, std::string_view operation, const Values& values);
bool HasOperation(const Object& target, std::string_view operation);
// Calls the operation on every component of the object that has it; returns how many calls
// succeeded.
int Send(SceneObject& object, std::string_view operation, const Values& values);

// Names of enumeration values; "" or false if there is none.
std::string_view EnumName(std::string_view enumeration, int64_t value);
bool EnumValue(std::string_view enumeration, std::string_view name, int64_t& value);
template <class E>
requires std::is_enum_v<E> std::string_view NameOf(E value) {
    return EnumName(TypeName<E>(), int64_t(value));
}

// Records as JSON. Reading prefers exact keys, then ignores case, and skips unknown keys; fields
// missing from the JSON keep their values.
template <class T>
bool ReadRecord(T& record, const Json& json);
template <class T>
Json WriteRecord(const T& record);

// ---- implementation, with the DESCRIBE macros at the end ----

// Defined by each DESCRIBE, so that describing a class twice fails to link.
template <class T>
void DescribedOnce();

bool ReadDescribed(void* record, const Json& json, ContentReader& reader,
                   std::string_view className);
Json WriteDescribed(const void* record, std::string_view className);
void RelinkDescribed(void* record, std::string_view className);
bool ReadLenient(void* record, const Json& json, std::string_view className);
void ReadEnum(void* field, size_t size, const Json& json, ContentReader& reader,
              std::string_view name);
Json WriteEnum(int64_t value);
void ReadReference(Ref<Object>& field, const Json& json, ContentReader& reader,
                   std::string_view className);
void RelinkReference(Ref<Object>& field);
const ClassInfo* ReadTypeTag(const Json& json, ContentReader& reader, std::string_view baseName);
Json WriteTagged(const void* record, const ClassInfo* info);
const Json* ExpectList(const Json& json, ContentReader& reader);
const Json* ExpectMap(const Json& json, ContentReader& reader);

void ReadField(bool& field, const Json& json, ContentReader& reader);
void ReadField(int& field, const Json& json, ContentReader& reader);
void ReadField(int64_t& field, const Json& json, ContentReader& reader);
void ReadField(float& field, const Json& json, ContentReader& reader);
void ReadField(double& field, const Json& json, ContentReader& reader);
void ReadField(std::string& field, const Json& json, ContentReader& reader);
void ReadField(Vector2& field, const Json& json, ContentReader& reader);
void ReadField(Vector3& field, const Json& json, ContentReader& reader);
void ReadField(Quaternion& field, const Json& json, ContentReader& reader);  // as Euler angles
void ReadField(Color& field, const Json& json, ContentReader& reader);       // "#FF7A33" or numbers
inline void ReadField(Json& field, const Json& json, ContentReader&) {
    field = json;
}
inline Json WriteField(bool field) {
    return field;
}
inline Json WriteField(int field) {
    return field;
}
inline Json WriteField(int64_t field) {
    return field;
}
inline Json WriteField(float field) {
    return field;
}
inline Json WriteField(double field) {
    return field;
}
inline Json WriteField(const std::string& field) {
    return field;
}
Json WriteField(const Vector2& field);
Json WriteField(const Vector3& field);
Json WriteField(const Quaternion& field);
Json WriteField(const Color& field);
inline Json WriteField(const Json& field) {
    return field;
}

template <class T>
concept Enumeration = std::is_enum_v<T>;
template <class T>
concept Record = std::is_class_v<T>;

// Described records; every other class type has an overload of its own below.
template <Record T>
void ReadField(T& field, const Json& json, ContentReader& reader) {
    ReadDescribed(&field, json, reader, TypeName<T>());
}
template <Record T>
Json WriteField(const T& field) {
    return WriteDescribed(&field, TypeName<T>());
}

template <Enumeration T>
void ReadField(T& field, const Json& json, ContentReader& reader) {
    ReadEnum(&field, sizeof field, json, reader, TypeName<T>());
}
template <Enumeration T>
Json WriteField(const T& field) {
    return WriteEnum(int64_t(field));
}

template <class T>
void ReadField(Ref<T>& field, const Json& json, ContentReader& reader) {
    ReadReference(reinterpret_cast<Ref<Object>&>(field), json, reader, TypeName<T>());
}
template <class T>
Json WriteField(const Ref<T>&) {
    return {};  // objects are not stored
}

void ReadTemplateName(TemplateEntry*& entry, const Json& json, ContentReader& reader,
                      std::string_view className);
template <class T>
void ReadField(Template<T>& field, const Json& json, ContentReader& reader) {
    ReadTemplateName(field.entry, json, reader, TypeName<T>());
}
template <class T>
Json WriteField(const Template<T>&) {
    return {};
}

void ReadField(std::vector<bool>& field, const Json& json, ContentReader& reader);
template <class T>
void ReadField(std::vector<T>& field, const Json& json, ContentReader& reader) {
    const Json* list = ExpectList(json, reader);
    if (!list) return;
    field.clear();
    field.resize(list->Size());
    for (size_t i = 0; i < field.size(); ++i) ReadField(field[i], list->At(i), reader);
}
template <class T>
Json WriteField(const std::vector<T>& field) {
    Json list = Json::NewList();
    for (const T& item : field) list.Add(WriteField(item));
    return list;
}

template <class T, size_t Size>
void ReadField(std::array<T, Size>& field, const Json& json, ContentReader& reader) {
    const Json* list = ExpectList(json, reader);
    for (size_t i = 0; list && i < std::min(Size, list->Size()); ++i)
        ReadField(field[i], list->At(i), reader);
}
template <class T, size_t Size>
Json WriteField(const std::array<T, Size>& field) {
    return WriteField(std::vector<T>(field.begin(), field.end()));
}

template <class T>
void ReadField(std::optional<T>& field, const Json& json, ContentReader& reader) {
    if (json.IsNull())
        field.reset();
    else
        ReadField(field.emplace(), json, reader);
}
template <class T>
Json WriteField(const std::optional<T>& field) {
    return field ? WriteField(*field) : Json();
}

// Map keys are strings in JSON.
template <class K>
K ReadKey(const std::string& text, ContentReader& reader) {
    K key{};
    if constexpr (std::is_same_v<K, std::string>)
        key = text;
    else if constexpr (std::is_enum_v<K>)
        ReadField(key, Json(text), reader);
    else
        key = K(std::strtoll(text.c_str(), nullptr, 10));
    return key;
}
template <class K>
std::string WriteKey(const K& key) {
    if constexpr (std::is_same_v<K, std::string>)
        return key;
    else
        return std::to_string(int64_t(key));
}
template <class Map>
void ReadMap(Map& field, const Json& json, ContentReader& reader) {
    const Json* map = ExpectMap(json, reader);
    if (!map) return;
    field.clear();
    for (const JsonMember& member : map->Members())
        ReadField(field[ReadKey<typename Map::key_type>(member.key, reader)], member.value, reader);
}
template <class Map>
Json WriteMap(const Map& field) {
    Json map = Json::NewMap();
    for (const auto& [key, value] : field) map[std::string_view(WriteKey(key))] = WriteField(value);
    return map;
}
template <class K, class V>
void ReadField(std::map<K, V>& field, const Json& json, ContentReader& reader) {
    ReadMap(field, json, reader);
}
template <class K, class V>
Json WriteField(const std::map<K, V>& field) {
    return WriteMap(field);
}

// A record of any class derived from T, named by "$type".
template <class T>
void ReadField(std::shared_ptr<T>& field, const Json& json, ContentReader& reader) {
    field.reset();
    if (json.IsNull()) return;
    const ClassInfo* info = ReadTypeTag(json, reader, TypeName<T>());
    if (!info) return;
    field.reset(static_cast<T*>(info->create()));
    ReadDescribed(field.get(), json, reader, info->name);
}
template <class T>
Json WriteField(const std::shared_ptr<T>& field) {
    return field ? WriteTagged(field.get(), FindClass(typeid(*field))) : Json();
}

template <class T>
constexpr bool isTemplate = false;
template <class T>
constexpr bool isTemplate<Template<T>> = true;

// Whether a field of this type may hold references to parts of its own template.
template <class T>
constexpr bool holdsReferences =
    std::is_aggregate_v<T>&& std::is_class_v<T> && !std::is_same_v<T, Vector2> &&
    !std::is_same_v<T, Vector3> && !std::is_same_v<T, Quaternion> && !std::is_same_v<T, Color>;
template <class T>
constexpr bool holdsReferences<Ref<T>> = true;
template <class T>
constexpr bool holdsReferences<std::vector<T>> = holdsReferences<T>;
template <class T, size_t Size>
constexpr bool holdsReferences<std::array<T, Size>> = holdsReferences<T>;
template <class K, class V>
constexpr bool holdsReferences<std::map<K, V>> = holdsReferences<V>;

template <Record T>
void RelinkField(T& field) {
    RelinkDescribed(&field, TypeName<T>());
}
template <class T>
void RelinkField(Ref<T>& field) {
    RelinkReference(reinterpret_cast<Ref<Object>&>(field));
}
template <class T>
void RelinkField(std::vector<T>& field) {
    for (T& item : field) RelinkField(item);
}
template <class T, size_t Size>
void RelinkField(std::array<T, Size>& field) {
    for (T& item : field) RelinkField(item);
}
template <class K, class V>
void RelinkField(std::map<K, V>& field) {
    for (auto& [key, value] : field) RelinkField(value);
}

template <class T>
struct KindOf {
    static void Read(void* field, const Json& json, ContentReader& reader) {
        ReadField(*static_cast<T*>(field), json, reader);
    }
    static Json Write(const void* field) { return WriteField(*static_cast<const T*>(field)); }
    static void Copy(void* to, const void* from) {
        *static_cast<T*>(to) = *static_cast<const T*>(from);
    }
    static void Relink(void* field) {
        if constexpr (holdsReferences<T>) RelinkField(*static_cast<T*>(field));
    }
    static constexpr FieldKind kind{Read, Write, Copy, holdsReferences<T> ? Relink : nullptr,
                                    isTemplate<T>};
};

// Converts a value to the type of an operation's argument; Take returns false if it is of another
// kind.
template <class A>
struct Argument {
    static constexpr bool isWhole = std::is_integral_v<A> && !std::is_same_v<A, bool>;
    using StoredType = std::conditional_t<
        isWhole || std::is_enum_v<A>, int64_t,
        std::conditional_t<std::is_floating_point_v<A>, double, A>>;  // what a Value holds for it
    static bool Take(const Value& value, A& into) {
        if constexpr (std::is_same_v<A, bool>) {
            if (auto* held = value.As<bool>()) return into = *held, true;
        } else if constexpr (std::is_integral_v<A> || std::is_enum_v<A>) {
            if (auto* held = value.As<int64_t>()) return into = A(*held), true;
        } else if constexpr (std::is_floating_point_v<A>) {
            if (auto* held = value.As<double>()) return into = A(*held), true;
            if (auto* held = value.As<int64_t>()) return into = A(*held), true;
        } else if (auto* held = value.As<A>()) {
            return into = *held, true;
        }
        return false;
    }
};
bool FitsClass(const Ref<Object>& object, std::string_view className);
template <class T>
struct Argument<Ref<T>> {
    using StoredType = Ref<Object>;
    static bool Take(const Value& value, Ref<T>& into) {
        auto* held = value.As<Ref<Object>>();
        if (!held) return value.IsNone();
        if (!FitsClass(*held, TypeName<T>())) return false;
        into.target = reinterpret_cast<T*>(held->target);
        into.objectID = held->objectID;
        return true;
    }
};
template <class T>
struct Argument<T*> {
    using StoredType = Ref<Object>;
    static bool Take(const Value& value, T*& into) {
        Ref<T> object;
        if (!Argument<Ref<T>>::Take(value, object)) return false;
        into = object.Get();
        return true;
    }
};

template <class R, class... A>
struct Caller {
    static bool Fits(const Values& values) {
        if constexpr (sizeof...(A) == 1 && (std::is_same_v<std::decay_t<A>, Values> && ...))
            return true;
        size_t i = 0;
        return values.size() == sizeof...(A) &&
               (values[i++].As<typename Argument<std::decay_t<A>>::StoredType>() && ...);
    }
    template <size_t... I>
    static bool CallWith(Object& target, R (Object::*method)(A...), const Values& values,
                         std::index_sequence<I...>) {
        std::tuple<std::decay_t<A>...> arguments;
        if (!(Argument<std::decay_t<A>>::Take(values[I], std::get<I>(arguments)) && ...))
            return false;
        (target.*method)(std::get<I>(arguments)...);
        return true;
    }
    static bool Call(Object& target, AnyMethod general, const Values& values,
                     std::string& expected) {
        auto method = reinterpret_cast<R (Object::*)(A...)>(general);
        if constexpr (sizeof...(A) == 1 && (std::is_same_v<std::decay_t<A>, Values> && ...)) {
            (target.*method)(values);
            return true;
        } else {
            if (values.size() == sizeof...(A) &&
                CallWith(target, method, values, std::index_sequence_for<A...>()))
                return true;
            ((expected += expected.empty() ? "" : ", ", expected += TypeName<std::decay_t<A>>()),
             ...);
            return false;
        }
    }
};

template <class T, class Owner, class F>
Member DescribeMember(F Owner::*field) {
    static_assert(std::is_same_v<T, Owner>,
                  "list inherited members in the DESCRIBE of the class that declares them");
    return {{}, std::bit_cast<size_t>(field), &KindOf<F>::kind, nullptr, nullptr, nullptr};
}
template <class T, class Owner, class R, class... A>
Member DescribeMember(R (Owner::*method)(A...)) {
    auto general = static_cast<R (Object::*)(A...)>(method);  // so that classes share a Caller
    return {{},
            0,
            nullptr,
            Caller<R, A...>::Call,
            reinterpret_cast<AnyMethod>(general),
            Caller<R, A...>::Fits};
}
template <class T, class Owner, class R, class... A>
Member DescribeMember(R (Owner::*method)(A...) const) {
    return DescribeMember<T>(reinterpret_cast<R (Owner::*)(A...)>(method));
}

bool AddClass(std::string_view name, const std::type_info& type, std::string_view baseName,
              void* (*create)(), std::string_view memberNames,
              std::initializer_list<Member> members);
bool AddEnum(std::string_view name, std::string_view valueNames,
             std::initializer_list<int64_t> values);

template <class T>
constexpr void* (*Creator())() {
    if constexpr (std::is_abstract_v<T> || !std::is_default_constructible_v<T>)
        return nullptr;
    else
        return []() -> void* { return new T; };
}

template <class T, class Base, class Names, auto... members>
struct Description {
    static_assert(std::is_void_v<Base> || std::is_base_of_v<Base, T>);
    static inline const bool isAdded =
        AddClass(TypeName<T>(), typeid(T), TypeName<Base>(), Creator<T>(), Names::text,
                 {DescribeMember<T>(members)...});
};

template <class T>
bool ReadRecord(T& record, const Json& json) {
    return ReadLenient(&record, json, TypeName<T>());
}
template <class T>
Json WriteRecord(const T& record) {
    return WriteDescribed(&record, TypeName<T>());
}

// A macro that recurses once per argument: __VA_OPT__ ends it, DESCRIBE_EXPAND rescans.
#define DESCRIBE_EXPAND(...) \
    DESCRIBE_EXPAND1(DESCRIBE_EXPAND1(DESCRIBE_EXPAND1(DESCRIBE_EXPAND1(__VA_ARGS__))))
#define DESCRIBE_EXPAND1(...) \
    DESCRIBE_EXPAND2(DESCRIBE_EXPAND2(DESCRIBE_EXPAND2(DESCRIBE_EXPAND2(__VA_ARGS__))))
#define DESCRIBE_EXPAND2(...) \
    DESCRIBE_EXPAND3(DESCRIBE_EXPAND3(DESCRIBE_EXPAND3(DESCRIBE_EXPAND3(__VA_ARGS__))))
#define DESCRIBE_EXPAND3(...) __VA_ARGS__
#define DESCRIBE_NOTHING
#define DESCRIBE_AGAIN() DESCRIBE_MEMBERS
#define DESCRIBE_MEMBERS(T, first, ...) \
    , &T::first __VA_OPT__(DESCRIBE_AGAIN DESCRIBE_NOTHING()(T, __VA_ARGS__))
#define DESCRIBE_VALUES_AGAIN() DESCRIBE_VALUES
#define DESCRIBE_VALUES(T, first, ...) \
    int64_t(T::first), __VA_OPT__(DESCRIBE_VALUES_AGAIN DESCRIBE_NOTHING()(T, __VA_ARGS__))
#define DESCRIBE_JOIN(a, b) DESCRIBE_JOIN1(a, b)
#define DESCRIBE_JOIN1(a, b) a##b
#define DESCRIBE_NAMES(number, ...)                       \
    namespace {                                           \
    struct DESCRIBE_JOIN(DescribedNames, number) {        \
        static constexpr const char* text = #__VA_ARGS__; \
    };                                                    \
    }

// An explicit instantiation may name private members, so headers need no friend declaration.
#define DESCRIBE(T, Base, ...)                  \
    template <>                                 \
    [[maybe_unused]] void DescribedOnce<T>() {} \
    DESCRIBE_WITH(__COUNTER__, T, Base, __VA_ARGS__)
#define DESCRIBE_WITH(number, T, Base, ...)                                       \
    DESCRIBE_NAMES(number, __VA_ARGS__)                                           \
    template struct Description<T, Base,                                          \
                                DESCRIBE_JOIN(DescribedNames, number) __VA_OPT__( \
                                    DESCRIBE_EXPAND(DESCRIBE_MEMBERS(T, __VA_ARGS__)))>;
#define DESCRIBE_MORE(T, ...) DESCRIBE_WITH(__COUNTER__, T, void, __VA_ARGS__)
#define DESCRIBE_ENUM(T, ...)                                                    \
    [[maybe_unused]] static const bool DESCRIBE_JOIN(isEnumAdded, __COUNTER__) = \
        AddEnum(TypeName<T>(), #__VA_ARGS__, {DESCRIBE_EXPAND(DESCRIBE_VALUES(T, __VA_ARGS__))});
