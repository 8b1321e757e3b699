#pragma once

#include <functional>
#include <memory>
#include <utility>

// State that belongs to one run of the game. A process can hold several runs one after the other (tests
// do); each starts with fresh values. Use it for every static variable that changes.
namespace engine {

class PerRunBase {
public:
    // Ends the run: what was made last goes first.
    static void ResetAll();

protected:
    PerRunBase() = default;
    ~PerRunBase() = default;
    void Made();  // remembers that there is a value to drop
    virtual void Drop() = 0;
};

template <class T>
class PerRun final : PerRunBase {
public:
    PerRun() : make([] { return std::make_unique<T>(); }) {}
    explicit PerRun(T initial)
        : make([initial = std::move(initial)] { return std::make_unique<T>(initial); }) {}

    T& operator*() {
        if (!value) [[unlikely]] {
            value = make();
            Made();
        }
        return *value;
    }
    T* operator->() { return &**this; }
    operator const T&() { return **this; }
    PerRun& operator=(T next) {
        **this = std::move(next);
        return *this;
    }
    bool Exists() const { return value != nullptr; }

private:
    void Drop() override { value.reset(); }

    std::function<std::unique_ptr<T>()> make;
    std::unique_ptr<T> value;
};

}  // namespace engine
