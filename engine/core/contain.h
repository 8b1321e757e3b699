#pragma once

#include <exception>
#include <string>
#include <utility>

#include "engine/core/error.h"

// The engine calls the game's code through Contain. If the code raises an error, the error is logged, and the
// frame continues.
namespace engine {

class Referable;

// Raised when code uses an absent reference. Only the first use of each reference is logged.
class AbsentError : public Error {
public:
    AbsentError(const std::string& text, bool isFirstUse) : Error(text), isNews(isFirstUse) {}
    const bool isNews;  // whether the error should be logged
};

// Describes an object for messages, such as "Street/Lamp3 (StreetLamp)".
std::string Describe(const Referable* object);

// Logs an error. `where` is the component whose code raised it, or null.
void ReportError(const Referable* where, const std::exception& error);

// While an object of this class exists, Now() tells whose code is running. Now() is null for code that
// belongs to no object.
class Running {
public:
    explicit Running(const Referable* object) : outer(std::exchange(current, object)) {}
    ~Running() { current = outer; }
    Running(const Running&) = delete;
    Running& operator=(const Running&) = delete;
    static const Referable* Now() { return current; }

private:
    static inline const Referable* current = nullptr;
    const Referable* outer;  // the object whose code called this code
};

// Runs the action, and logs an error that it raises. `where` is the object whose code this is, or null.
// Returns whether the action ran to its end.
template <class Action>
bool Contain(const Referable* where, Action&& action) {
    const Running running(where);
    try {
        std::forward<Action>(action)();
        return true;
    } catch (const std::exception& error) {
        ReportError(where, error);
        return false;
    }
}

}  // namespace engine
