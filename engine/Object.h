// Object is the base of everything that can be destroyed while something still refers to it. A Ref
// to it then reads as null.
#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>
#include <type_traits>

// Identifies an object: by its place in one global table, and by the number it has there. The
// number in the table is even while the object is alive, and odd from Destroy until the end of the
// frame: references then read as null, but its fields can still be read.
struct ObjectID {
    static constexpr uint32_t MaxObjects = 1 << 20;
    static inline uint32_t numbers[MaxObjects];
    uint32_t place = 0, number = 2;  // numbers[0] stays 0, so the default reads as null

    bool IsAlive() const { return numbers[place] == number; }
    bool IsReadable() const { return (numbers[place] & ~1u) == number; }
    bool operator==(const ObjectID&) const = default;
};

class Object {
public:
    Object();
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;
    virtual ~Object();

    // From now on, every reference to it reads as null and the engine stops updating it. Code
    // already running inside it continues. Its last hooks run at the end of the frame, and then its
    // memory is freed. Calling this twice is harmless.
    virtual void Destroy();
    bool IsAlive() const { return objectID.IsAlive(); }
    const ObjectID& GetID() const { return objectID; }

protected:
    void MarkDestroyed();  // only invalidates the references; the first step of Destroy

private:
    friend class TemplateCopier;
    ObjectID objectID;
    Object* copy = nullptr;  // for a template's part: its copy, while one is being made
};

[[noreturn]] void ThrowNullDereference(const char* where);

// The only safe way to keep hold of an object or component: reads as null once the target is
// destroyed. Dereferencing it in a later frame throws, which ends the hook or routine that tried.
template <class T>
class Ref {
public:
    constexpr Ref() = default;
    constexpr Ref(std::nullptr_t) {}
    Ref(T* target) : target(target) {
        if (target) objectID = ObjectOf(target)->GetID();
    }
    template <class U>
    requires(!std::is_same_v<T, U>) Ref(const Ref<U>& other)
        : target(other.target), objectID(other.objectID) {}

    explicit operator bool() const { return objectID.IsAlive(); }
    T* Get() const { return objectID.IsAlive() ? target : nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (!objectID.IsReadable()) ThrowNullDereference(__PRETTY_FUNCTION__);
        return *target;
    }

    template <class U>
    bool operator==(const Ref<U>& other) const {
        return *this ? objectID == other.objectID : !other;
    }
    template <class U>
    bool operator==(U* other) const {
        return *this == Ref<U>(other);
    }
    bool operator==(std::nullptr_t) const { return !*this; }

    T* target = nullptr;  // for the engine only
    ObjectID objectID;    // for the engine only: identifies the object, even after it is gone

private:
    template <class I>
    static const Object* ObjectOf(I* target) {
        if constexpr (std::is_base_of_v<Object, I>)
            return target;
        else
            return dynamic_cast<const Object*>(target);  // T is an interface
    }
};

// As keys, references stand for the object they were made for: two dead ones compare equal with ==,
// yet are different keys.
struct SameObject {
    template <class T>
    bool operator()(const Ref<T>& a, const Ref<T>& b) const {
        return a.objectID == b.objectID;
    }
};
template <class T>
struct std::hash<Ref<T>> {
    size_t operator()(const Ref<T>& key) const {
        return (key.objectID.place * 0x9E3779B97F4A7C15ull) ^ key.objectID.number;
    }
};
