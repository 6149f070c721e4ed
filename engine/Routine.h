// Timed sequences, written as coroutines:
//     Routine Heart::Toss() {
//         co_await Seconds(0.5f);
//         co_await Fly();
//     }
// A routine does nothing until a component starts it with StartRoutine(Toss()) or another routine
// awaits it.
#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <string_view>
#include <type_traits>
#include <utility>

// g++ 12 destroys the members of a brace-initialized value twice in a statement with co_await.
template <class A>
constexpr bool isBracedSafely = !std::is_aggregate_v<A> || std::is_trivially_destructible_v<A>;

class [[nodiscard]] Routine {
public:
    struct Promise;
    using Handle = std::coroutine_handle<Promise>;

    Routine() = default;
    Routine(Routine&& other) noexcept : frame(std::exchange(other.frame, {})) {}
    Routine& operator=(Routine&& other) noexcept {
        std::swap(frame, other.frame);
        return *this;
    }
    ~Routine() {
        if (frame) frame.destroy();
    }

    // Awaiting a routine: it runs in place of the caller until it ends.
    bool await_ready() const { return !frame; }
    inline void await_suspend(Handle caller);
    inline void await_resume();

private:
    friend class Routines;
    explicit Routine(Handle frame) : frame(frame) {}
    Handle frame;
};

// A started routine: `top` is running or waiting now, and its callers wait for it.
struct RunningRoutine {
    Routine::Handle top;
    double wakeTime = 0;  // by GameTime(), or by UnscaledTime() if isRealTime
    bool isRealTime = false;
    bool (*condition)(void*) = nullptr;  // if set, checked once per frame instead
    void* conditionObject = nullptr;
};

struct Routine::Promise {
    RunningRoutine* running = nullptr;
    Handle caller;
    std::exception_ptr failure;

    Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() {}
    template <class A>
    A&& await_transform(A&& awaited) {
        static_assert(isBracedSafely<std::remove_reference_t<A>>,
                      "this awaited type needs a constructor");
        return std::forward<A>(awaited);
    }
    void unhandled_exception() { failure = std::current_exception(); }
};

void Routine::await_suspend(Handle caller) {
    Promise& called = frame.promise();
    called.caller = caller;
    called.running = caller.promise().running;
    called.running->top = frame;
}

void Routine::await_resume() {
    if (frame && frame.promise().failure) std::rethrow_exception(frame.promise().failure);
}

double GameTime();
double UnscaledTime();

// What a routine can wait for, besides other routines. No wait ends in the frame in which it began.
struct Seconds {  // of game time
    explicit Seconds(float time) : time(time) {}
    bool await_ready() const { return false; }
    void await_suspend(Routine::Handle caller) const {
        caller.promise().running->wakeTime = GameTime() + time;
    }
    void await_resume() const {}
    float time;
};
struct RealSeconds {  // of real time, even while game time stands still
    explicit RealSeconds(float time) : time(time) {}
    bool await_ready() const { return false; }
    void await_suspend(Routine::Handle caller) const {
        caller.promise().running->isRealTime = true;
        caller.promise().running->wakeTime = UnscaledTime() + time;
    }
    void await_resume() const {}
    float time;
};
struct NextFrame : Seconds {
    NextFrame() : Seconds(0) {}
};
// Until(condition) checks once per frame, starting with the next one.
template <class Condition>
struct Until {
    static_assert(std::is_trivially_destructible_v<Condition>,
                  "the condition may capture only numbers and Refs");
    explicit Until(Condition condition) : condition(condition) {}
    bool await_ready() const { return false; }
    void await_suspend(Routine::Handle caller) {
        RunningRoutine& running = *caller.promise().running;
        running.conditionObject = &condition;
        running.condition = [](void* conditionObject) {
            return bool((*static_cast<Condition*>(conditionObject))());
        };
    }
    void await_resume() const {}
    Condition condition;
};

// Identifies a started routine; 0 is none.
struct RoutineHandle {
    uint64_t number = 0;
    explicit operator bool() const { return number != 0; }
};

// Only parameters taken by value live as long as the routine. In a member routine, the first type
// is the class; a lambda's type is still incomplete here, which is how lambdas are detected.
template <class A>
constexpr bool outlivesWait =
    !std::is_reference_v<A> && !std::is_pointer_v<A> && !std::is_same_v<A, std::string_view>;
template <class A>
concept IsCompleteType = requires {
    sizeof(A);
};

template <class First, class... A>
struct std::coroutine_traits<Routine, First, A...> {
    static_assert(IsCompleteType<std::remove_reference_t<First>>,
                  "a routine must not be a lambda: its captures are gone after the first wait");
    static_assert((outlivesWait<A> && ...),
                  "a routine may take only values and Refs: a pointer may dangle after a wait");
    static_assert((isBracedSafely<A> && ...), "this parameter's type needs a constructor");
    using promise_type = Routine::Promise;
};
template <>
struct std::coroutine_traits<Routine> {
    using promise_type = Routine::Promise;
};
