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

// Flows that go on over many frames. A component starts one with StartRoutine; it runs to its first wait at
// once and ends with its component, also when the component's object is switched off.
//
//     Routine<> StreetLamp::GoOut() {
//         co_await Seconds(0.5f);
//         bulb->SetOn(false);
//     }
//
// Take parameters by value. What a routine must do later (an action) goes in as a shared pointer: a
// std::function or a capturing lambda is refused, because the compiler copies them wrongly there.
namespace engine {

namespace detail {
class RoutineRun;
}

// What a routine waits for: a plain value, which many routines may share.
class Wait {
public:
    enum class Kind { None, NextFrame, EndOfFrame, Seconds, RealSeconds, Condition };

    Kind kind = Kind::NextFrame;
    float seconds = 0;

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
    bool Holds() const { return holds(captured); }

private:
    alignas(std::max_align_t) std::byte captured[32] = {};
    bool (*holds)(const void*) = nullptr;
};

inline Wait NextFrame() { return Wait::For(Wait::Kind::NextFrame); }
inline Wait EndOfFrame() { return Wait::For(Wait::Kind::EndOfFrame); }
inline Wait Seconds(float scaled) { return Wait::For(Wait::Kind::Seconds, scaled); }  // 0: next frame
inline Wait RealSeconds(float seconds) { return Wait::For(Wait::Kind::RealSeconds, seconds); }
template <class Condition>
Wait Until(Condition condition) {  // looked at once a frame, first at once
    return Wait::Until(condition);
}

// A started routine: to stop it, to ask whether it still runs, or to wait for its end.
class RoutineHandle {
public:
    RoutineHandle() = default;
    explicit RoutineHandle(std::shared_ptr<detail::RoutineRun> run) : run(std::move(run)) {}
    bool IsRunning() const;
    void Stop() const;  // nothing happens when it has ended

private:
    friend class detail::RoutineRun;
    std::weak_ptr<detail::RoutineRun> run;
};

namespace detail {

template <class T>
struct IsFunction : std::false_type {};
template <class T>
struct IsFunction<std::function<T>> : std::true_type {};

template <class T>
constexpr bool SafeInRoutine() {
    using Type = std::remove_cvref_t<T>;
    constexpr bool isLambda = requires { &Type::operator(); }
    &&std::is_class_v<Type>;
    return !IsFunction<Type>::value && !(isLambda && !std::is_empty_v<Type>)&&!(
                                           std::is_aggregate_v<Type> && !std::is_trivially_copyable_v<Type>);
}

struct PromiseBase {
    RoutineRun* run = nullptr;
    std::exception_ptr error;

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

void RunNested(RoutineRun* run, std::coroutine_handle<> inner, PromiseBase& promise);

}  // namespace detail

template <class Result = void>
class [[nodiscard]] Routine {
public:
    struct promise_type : detail::PromiseResult<Result> {
        promise_type() = default;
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

    // Another routine inside this one: runs as a part of it and gives its result.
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

// Resumes what is due; driven by the frame loop.
class Routines {
public:
    static RoutineHandle Start(Component& owner, Routine<> routine);
    static void StopAllOf(const Component& owner);
    static void ResumeDue();
    static void ResumeAtEndOfFrame();
};

}  // namespace engine
