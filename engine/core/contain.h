#pragma once

#include <exception>
#include <string>
#include <utility>

#include "engine/core/error.h"

// The border between the layer and game code: an error raised inside is logged, and the frame goes on.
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

// True when the action ran to its end.
template <class Action>
bool Contain(const Referable* where, Action&& action) {
    try {
        std::forward<Action>(action)();
        return true;
    } catch (const std::exception& error) {
        ReportError(where, error);
        return false;
    }
}

}  // namespace engine
