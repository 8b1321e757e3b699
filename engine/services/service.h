#pragma once

#include <memory>

#include "engine/core/per_run.h"

namespace engine {

// A service is something outside of the game: the platform's store, ads, the time of day. The class of each
// service needs no network, and answers as the service's test environment would, so that the whole game can
// run and be tested anywhere. A platform or a test can replace the service by an object of a derived class.
// Answers come in a later frame, never within the call.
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
