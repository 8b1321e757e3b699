#pragma once

#include <memory>
#include <vector>

#include "engine/core/per_run.h"

namespace PimLibs {

// A service of the framework.
class ISystem {
public:
    virtual ~ISystem() = default;
    virtual void Setup() = 0;
    virtual bool IsReady() const { return true; }
};

// A service of which the newest one counts.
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
    static inline T* newest = nullptr;  // goes with its object, and so with the run
};

// The services that are installed, for the whole run: Systems::Get().Install<A>().Install<B>().Setup()
class Systems {
public:
    static Systems Get() { return {}; }
    template <class T>
    Systems Install() {
        installed->push_back(std::make_unique<T>());
        return *this;
    }
    // All in the order in which they were installed. An error in one ends it, and nothing is ready.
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
