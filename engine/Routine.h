// Timed sequences. A routine reads like the sentence that describes it:
//     Routine Heart::Toss() {
//         co_await Seconds(0.5f);
//         co_await Fly();
//     }
// It does nothing until a component starts it with StartRoutine(Toss()) or another routine awaits
// it.
#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <string_view>
#include <type_traits>
#include <utility>

// g++ 12 destroys the parts of a braced value twice when it stands in a statement with co_await.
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

    // co_await another routine: it runs in place of this one until it ends.
    bool await_ready() const { return !frame; }
    inline void await_suspend(Handle caller);
    inline void await_resume();

private:
    friend class Routines;
    explicit Routine(Handle frame) : frame(frame) {}
    Handle frame;
};

// One started routine: `top` runs or waits now, its callers wait below it.
struct RunningRoutine {
    Routine::Handle top;
    double wakeTime = 0;                 // on the clock that it waits by
    bool isRealTime = false;             // which of the two
    bool (*condition)(void*) = nullptr;  // asked once a frame instead
    void* asked = nullptr;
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
                      "give this awaited type a constructor");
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
struct RealSeconds {  // also while the game's time stands still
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
// Until(condition) asks once a frame, first in the next one.
template <class Condition>
struct Until {
    static_assert(std::is_trivially_destructible_v<Condition>, "capture numbers and Refs only");
    explicit Until(Condition condition) : condition(condition) {}
    bool await_ready() const { return false; }
    void await_suspend(Routine::Handle caller) {
        RunningRoutine& running = *caller.promise().running;
        running.asked = &condition;
        running.condition = [](void* asked) { return bool((*static_cast<Condition*>(asked))()); };
    }
    void await_resume() const {}
    Condition condition;
};

// Which started routine is meant; 0 is none.
struct RoutineHandle {
    uint64_t number = 0;
    explicit operator bool() const { return number != 0; }
};

// Parameters live as long as the routine only when they are taken by value. The first type is the
// host of a member routine; a lambda's own type is not complete here, which tells it apart.
template <class A>
constexpr bool outlivesWait =
    !std::is_reference_v<A> && !std::is_pointer_v<A> && !std::is_same_v<A, std::string_view>;
template <class A>
concept IsKnown = requires {
    sizeof(A);
};

template <class First, class... A>
struct std::coroutine_traits<Routine, First, A...> {
    static_assert(IsKnown<std::remove_reference_t<First>>,
                  "a routine is a function, not a lambda: captures are gone after the first wait");
    static_assert((outlivesWait<A> && ...),
                  "a routine takes values and Refs: what a pointer means may be gone after a wait");
    static_assert((isBracedSafely<A> && ...), "give this parameter's type a constructor");
    using promise_type = Routine::Promise;
};
template <>
struct std::coroutine_traits<Routine> {
    using promise_type = Routine::Promise;
};
