#pragma once

#include <coroutine>
#include <cstddef>
#include <cstring>
#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/core/error.h"

// A routine is a function that can wait, and so goes on over many frames. A component starts it with
// StartRoutine. The routine runs to its first wait at once. It ends early when its component is destroyed or
// the component's object is switched off.
//
//     Routine<> StreetLamp::GoOut() {
//         co_await Seconds(0.5f);
//         bulb->SetOn(false);
//     }
//
// Routines take their parameters by value. A std::function or a lambda with captures can't be a parameter,
// because the compiler copies them wrongly into routines. Pass a shared pointer to it.
namespace engine {

namespace detail {
class RoutineRun;
}

// What a routine waits for. Code makes a Wait by NextFrame(), Seconds(1) and the other functions below.
class Wait {
public:
    // None means that the routine isn't waiting.
    enum class Kind { None, NextFrame, EndOfFrame, Seconds, RealSeconds, Condition };

    Kind kind = Kind::NextFrame;
    float seconds = 0;  // only used by the kinds Seconds and RealSeconds

    static Wait For(Kind kind, float seconds = 0) {
        Wait wait;
        wait.kind = kind;
        wait.seconds = seconds;
        return wait;
    }
    template <class Condition>
    static Wait Until(Condition condition) {
        static_assert(std::is_trivially_copyable_v<Condition> && sizeof(Condition) <= sizeof(captured),
                      "capture only `this`, plain numbers or plain pointers");
        Wait wait;
        wait.kind = Kind::Condition;
        std::memcpy(wait.captured, &condition, sizeof condition);
        wait.holds = [](const void* captured) -> bool {
            return (*static_cast<const Condition*>(captured))();
        };
        return wait;
    }
    bool Holds() const { return holds(captured); }  // whether the condition of `Until` is met

private:
    // The condition's lambda as plain bytes, and the function that calls it.
    alignas(std::max_align_t) std::byte captured[32] = {};
    bool (*holds)(const void*) = nullptr;
};

inline Wait NextFrame() { return Wait::For(Wait::Kind::NextFrame); }
inline Wait EndOfFrame() { return Wait::For(Wait::Kind::EndOfFrame); }  // after the frame has been drawn
// Both wait at least until the next frame, even with 0 seconds. Time::Scale slows Seconds, but not
// RealSeconds.
inline Wait Seconds(float scaled) { return Wait::For(Wait::Kind::Seconds, scaled); }
inline Wait RealSeconds(float seconds) { return Wait::For(Wait::Kind::RealSeconds, seconds); }
// Checks the condition at once, and then in each frame. If it is met at once, the routine doesn't wait.
template <class Condition>
Wait Until(Condition condition) {
    return Wait::Until(condition);
}

// Stands for a started routine. `co_await` on a handle waits until the routine has ended.
class RoutineHandle {
public:
    RoutineHandle() = default;
    explicit RoutineHandle(std::shared_ptr<detail::RoutineRun> run) : run(std::move(run)) {}
    bool IsRunning() const;
    void Stop() const;  // does nothing when the routine has ended

private:
    friend class detail::RoutineRun;
    std::weak_ptr<detail::RoutineRun> run;
};

namespace detail {

template <class T>
struct IsFunction : std::false_type {};
template <class T>
struct IsFunction<std::function<T>> : std::true_type {};

// Whether the compiler copies a parameter of type `T` correctly into a routine. The last line lists the types
// with which it fails.
template <class T>
constexpr bool SafeInRoutine() {
    using Type = std::remove_cvref_t<T>;
    constexpr bool hasCallOperator = requires { &Type::operator(); };
    constexpr bool isCapturingLambda = hasCallOperator && !std::is_empty_v<Type>;
    constexpr bool hasPartsToCopy = std::is_aggregate_v<Type> && !std::is_trivially_copyable_v<Type>;
    return !IsFunction<Type>::value && !isCapturingLambda && !hasPartsToCopy;
}

// What the compiler needs to know of a coroutine: when it is suspended, and what `co_await` does in it. A new
// routine is suspended until RoutineRun resumes it for the first time.
struct PromiseBase {
    RoutineRun* run = nullptr;
    std::exception_ptr error;  // what the routine has thrown

    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void unhandled_exception() { error = std::current_exception(); }

    struct WaitAwaiter {
        RoutineRun* run;
        Wait wait;
        bool await_ready() const { return wait.kind == Wait::Kind::Condition && wait.Holds(); }
        void await_suspend(std::coroutine_handle<>);
        void await_resume() const {}
    };
    WaitAwaiter await_transform(const Wait& wait) { return {run, wait}; }

    struct HandleAwaiter {
        RoutineRun* run;
        RoutineHandle other;
        bool await_ready() const { return !other.IsRunning(); }
        void await_suspend(std::coroutine_handle<>);
        void await_resume() const {}
    };
    HandleAwaiter await_transform(RoutineHandle other) { return {run, std::move(other)}; }
};

template <class Result>
struct PromiseResult : PromiseBase {
    std::optional<Result> result;
    void return_value(Result value) { result = std::move(value); }
    Result Take() { return std::move(*result); }
};
template <>
struct PromiseResult<void> : PromiseBase {
    void return_void() {}
    void Take() {}
};

// Called when the current routine of `run` awaits another one. The run goes on with this `inner` routine.
void RunNested(RoutineRun* run, std::coroutine_handle<> inner, PromiseBase& promise);

}  // namespace detail

// `Result` is the type of what the routine returns with co_return.
template <class Result = void>
class [[nodiscard]] Routine {
public:
    struct promise_type : detail::PromiseResult<Result> {
        promise_type() = default;
        // The compiler calls this constructor with the routine's parameters. It only checks their types.
        template <class... Parameters>
        explicit promise_type(Parameters&&...) {
            static_assert(
                (detail::SafeInRoutine<Parameters>() && ...),
                "a routine can't take an action, a capturing lambda or a plain struct with parts that "
                "need copying: pass a shared pointer to it");
        }
        Routine get_return_object() {
            return Routine(std::coroutine_handle<promise_type>::from_promise(*this));
        }
        using detail::PromiseBase::await_transform;
        template <class Inner>
        auto await_transform(Routine<Inner> inner) {
            return typename Routine<Inner>::Awaiter{this->run, std::move(inner)};
        }
    };

    // Used by `co_await OtherRoutine()`. The outer routine waits until the inner one has ended, and gets its
    // result or the error that it has thrown.
    struct Awaiter {
        detail::RoutineRun* run;
        Routine inner;
        bool await_ready() const { return false; }
        void await_suspend(std::coroutine_handle<>) {
            detail::RunNested(run, inner.handle, inner.handle.promise());
        }
        Result await_resume() {
            if (inner.handle.promise().error) std::rethrow_exception(inner.handle.promise().error);
            return inner.handle.promise().Take();
        }
    };

    Routine(Routine&& other) noexcept : handle(std::exchange(other.handle, nullptr)) {}
    Routine& operator=(Routine&& other) noexcept {
        std::swap(handle, other.handle);
        return *this;
    }
    ~Routine() {
        if (handle) handle.destroy();
    }

private:
    template <class>
    friend class Routine;
    friend class detail::RoutineRun;
    friend class Routines;

    explicit Routine(std::coroutine_handle<promise_type> handle) : handle(handle) {}

    std::coroutine_handle<promise_type> handle;
};

class Component;

// All started routines. Components start theirs with Component::StartRoutine, which calls Start. The frame
// loop calls the two Resume functions in each frame.
class Routines {
public:
    static RoutineHandle Start(Component& owner, Routine<> routine);
    static void StopAllOf(const Component& owner);
    static void ResumeDue();
    static void ResumeAtEndOfFrame();
};

}  // namespace engine
