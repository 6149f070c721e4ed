// Arguments of operations called by name: from buttons, clips, delayed calls and remote calls.
#pragma once

#include <cstdint>
#include <string>
#include <variant>
#include <vector>

#include "engine/Math.h"
#include "engine/Object.h"

class Value;
using Values = std::vector<Value>;

class Value {
public:
    using Held = std::variant<std::monostate, bool, int64_t, double, std::string, Vector3,
                              Quaternion, Ref<Object>, Values>;

    Value() = default;
    Value(bool value) : held(value) {}
    Value(int value) : held(int64_t(value)) {}
    Value(int64_t value) : held(value) {}
    Value(float value) : held(double(value)) {}
    Value(double value) : held(value) {}
    Value(const char* text) : held(std::string(text)) {}
    Value(std::string text) : held(std::move(text)) {}
    Value(Vector3 value) : held(value) {}
    Value(Quaternion value) : held(value) {}
    Value(Values list) : held(std::move(list)) {}
    template <class T>
    Value(Ref<T> object) : held(Ref<Object>(SameAddress{}(object))) {}
    template <class T>
    requires std::is_base_of_v<Object, T> Value(T* object) : held(Ref<Object>(object)) {}

    // Returns the held value if it is of exactly that type, else null. Numbers are int64_t or
    // double.
    template <class T>
    const T* As() const {
        return std::get_if<T>(&held);
    }
    bool IsNone() const { return held.index() == 0; }
    std::string_view KindName() const;

    Held held;

private:
    struct SameAddress {  // Object is the first base of everything a Ref in a call refers to
        template <class T>
        Ref<Object> operator()(const Ref<T>& object) const {
            Ref<Object> same;
            same.target = reinterpret_cast<Object*>(object.target);
            same.objectID = object.objectID;
            return same;
        }
    };
};
