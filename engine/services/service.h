#pragma once

#include <memory>

#include "engine/core/per_run.h"

namespace engine {

// Something outside of the game: a store, ads, the time. Each service is a class whose virtual operations
// answer locally, as its test environment would, so that the game runs whole without a network. A platform,
// or a test, puts a derived one in its place. Answers come in a later frame, never within the call.
template <class T>
class Service {
public:
    virtual ~Service() = default;

    static T& Current() {
        if (!*current) *current = std::make_unique<T>();
        return **current;
    }
    static void Replace(std::unique_ptr<T> service) { *current = std::move(service); }

private:
    static inline PerRun<std::unique_ptr<T>> current;
};

}  // namespace engine
