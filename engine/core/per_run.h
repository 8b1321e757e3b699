#pragma once

#include <functional>
#include <memory>
#include <utility>

// Variables that belong to one run of the game. A process can play several runs one after the other, as tests
// do, and each run must begin with fresh values. So every static variable that changes is a PerRun.
namespace engine {

class PerRunBase {
public:
    // Drops the values of all PerRun variables when the run ends, the latest first.
    static void ResetAll();

protected:
    PerRunBase() = default;
    ~PerRunBase() = default;
    void RememberToDrop();    // tells ResetAll that this variable has a value now
    virtual void Drop() = 0;  // destroys the value
};

// The value is made when it is first used in a run.
template <class T>
class PerRun final : PerRunBase {
public:
    PerRun() : make([] { return std::make_unique<T>(); }) {}
    explicit PerRun(T initial)
        : make([initial = std::move(initial)] { return std::make_unique<T>(initial); }) {}

    T& operator*() {
        if (!value) [[unlikely]] {
            value = make();
            RememberToDrop();
        }
        return *value;
    }
    T* operator->() { return &**this; }
    operator const T&() { return **this; }
    PerRun& operator=(T next) {
        **this = std::move(next);
        return *this;
    }
    bool Exists() const { return value != nullptr; }  // whether this run has used the variable

private:
    void Drop() override { value.reset(); }

    std::function<std::unique_ptr<T>()> make;
    std::unique_ptr<T> value;
};

}  // namespace engine
