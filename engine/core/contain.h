#pragma once

#include <exception>
#include <string>
#include <utility>

#include "engine/core/error.h"

// The border between the engine and game code: an error raised inside is logged, and the frame goes on.
namespace engine {

class Referable;

// Raised by the use of an absent reference. Only the first use of each is worth a line in the log.
class AbsentError : public Error {
public:
    AbsentError(const std::string& text, bool isNews) : Error(text), isNews(isNews) {}
    const bool isNews;
};

// "Street/Lamp3 (StreetLamp)" and the like, for messages.
std::string Describe(const Referable* object);

// Logs an error that came out of `where`, a component or nothing.
void ReportError(const Referable* where, const std::exception& error);

// Whose code runs now; nothing for code that belongs to none.
class Running {
public:
    explicit Running(const Referable* now) : before(std::exchange(latest, now)) {}
    ~Running() { latest = before; }
    Running(const Running&) = delete;
    Running& operator=(const Running&) = delete;
    static const Referable* Now() { return latest; }

private:
    static inline const Referable* latest = nullptr;
    const Referable* before;
};

// True when the action ran to its end.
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
