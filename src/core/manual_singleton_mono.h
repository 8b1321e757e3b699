#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Base of components that a scene contains once. `instance` gives the component that was created first, or
// nothing once that is destroyed. Unlike SingletonMono, it never searches for a component or creates one. A
// second component of the type stays, but `instance` ignores it. If T has an `OnCreate` of its own, that must
// begin with ManualSingletonMono::OnCreate().
template <class T>
class ManualSingletonMono : public engine::Component {
public:
    static const engine::Ref<T>& instance() { return singleton; }

protected:
    void OnCreate() override {
        if (!singleton) singleton = static_cast<T*>(this);
    }

private:
    static inline engine::Ref<T> singleton;  // needs no PerRun: all objects are destroyed when a run ends
};

}  // namespace Orvale
