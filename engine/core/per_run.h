#pragma once

#include <functional>
#include <memory>
#include <utility>

// Variables that belong to one run of the game. A process can play several runs one after the other, as tests
// do, and each run must begin with fresh values. So static variables that the game changes are PerRuns.
namespace engine {

class PerRunBase {
public:
    // The frame loop calls this when a run ends. Destroys the values of all PerRun variables, the latest
    // first.
    static void ResetAll();

protected:
    PerRunBase() = default;
    ~PerRunBase() = default;
    void RememberToDrop();    // tells ResetAll that this variable has a value now
    virtual void Drop() = 0;  // destroys the value
};

// A variable with a value for each run. The value is made when it is first used in the run.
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

    std::function<std::unique_ptr<T>()> make;  // creates the initial value
    std::unique_ptr<T> value;
};

}  // namespace engine
