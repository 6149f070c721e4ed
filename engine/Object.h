// Everything that can be destroyed while others still refer to it, and the reference that notices.
#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>
#include <type_traits>

// Each object that exists holds a place in one table. Its number there is even while it lives and
// odd from Destroy to the frame's end: it reads as none then, but its fields can still be read.
struct Life {
    static constexpr uint32_t Most = 1 << 20;
    static inline uint32_t numbers[Most];
    uint32_t place = 0, number = 2;  // place 0 stays at 0, so that these two read as none

    bool IsAlive() const { return numbers[place] == number; }
    bool IsReadable() const { return (numbers[place] & ~1u) == number; }
    bool operator==(const Life&) const = default;
};

class Object {
public:
    Object();
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;
    virtual ~Object();

    // From now on every reference to it reads as none and the engine calls none of its steps. What
    // runs inside it runs on; its last hooks and its memory go at the frame's end. Twice is
    // harmless.
    virtual void Destroy();
    bool IsAlive() const { return life.IsAlive(); }
    const Life& GetLife() const { return life; }

protected:
    void MarkDestroyed();  // only the references; what Destroy does first

private:
    friend class TemplateCopier;
    Life life;
    Object* copy = nullptr;  // on a template's part while the template is copied: that part's copy
};

[[noreturn]] void FailReadingNone(const char* where);

// The only way to keep hold of an object or component: reads as none once it is destroyed. Reading
// through it a frame later or more throws, which ends the hook or routine that tried.
template <class T>
class Ref {
public:
    constexpr Ref() = default;
    constexpr Ref(std::nullptr_t) {}
    Ref(T* target) : target(target) {
        if (target) life = ObjectOf(target)->GetLife();
    }
    template <class U>
    requires(!std::is_same_v<T, U>) Ref(const Ref<U>& other)
        : target(other.target), life(other.life) {}

    explicit operator bool() const { return life.IsAlive(); }
    T* Get() const { return life.IsAlive() ? target : nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (!life.IsReadable()) FailReadingNone(__PRETTY_FUNCTION__);
        return *target;
    }

    template <class U>
    bool operator==(const Ref<U>& other) const {
        return *this ? life == other.life : !other;
    }
    template <class U>
    bool operator==(U* other) const {
        return *this == Ref<U>(other);
    }
    bool operator==(std::nullptr_t) const { return !*this; }

    T* target = nullptr;  // for the engine only
    Life life;            // for the engine only: who it is, also after the object is gone

private:
    template <class I>
    static const Object* ObjectOf(I* target) {
        if constexpr (std::is_base_of_v<Object, I>)
            return target;
        else
            return dynamic_cast<const Object*>(target);  // an interface
    }
};

// As a key a reference is the object it was made for: two dead ones are equal, yet different keys.
struct SameObject {
    template <class T>
    bool operator()(const Ref<T>& a, const Ref<T>& b) const {
        return a.life == b.life;
    }
};
template <class T>
struct std::hash<Ref<T>> {
    size_t operator()(const Ref<T>& key) const {
        return (key.life.place * 0x9E3779B97F4A7C15ull) ^ key.life.number;
    }
};
