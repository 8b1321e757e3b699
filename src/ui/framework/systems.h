#pragma once

#include <memory>
#include <vector>

#include "engine/core/per_run.h"

namespace PimLibs {

// A service of the framework (src/ui/framework/), which is a library for screens.
class ISystem {
public:
    virtual ~ISystem() = default;
    virtual void Setup() = 0;
    virtual bool IsReady() const { return true; }
};

// The base of a service that is reached through Instance(), which gives the object that was made last.
template <class T>
class SystemOf : public ISystem {
public:
    static T* Instance() { return newest; }

protected:
    SystemOf() { newest = static_cast<T*>(this); }
    ~SystemOf() override {
        if (newest == this) newest = nullptr;
    }

private:
    // Not a PerRun (engine/core/per_run.h), because the destructor clears `newest` at the end of the run.
    static inline T* newest = nullptr;
};

// The list of services. They are installed once and live until the end of the run:
//     Systems::Get().Install<A>().Install<B>().Setup();
class Systems {
public:
    static Systems Get() { return {}; }  // all objects of this class share one static list
    template <class T>
    Systems Install() {
        installed->push_back(std::make_unique<T>());
        return *this;
    }
    // Sets up all services in the order in which they were installed. An error in one of them reaches the
    // caller; the services after it are not set up, and IsReady stays false.
    void Setup() {
        for (const auto& system : *installed) system->Setup();
        isReady = true;
    }
    static bool IsReady() { return isReady; }

private:
    static inline engine::PerRun<std::vector<std::unique_ptr<ISystem>>> installed;
    static inline engine::PerRun<bool> isReady{false};
};

}  // namespace PimLibs
