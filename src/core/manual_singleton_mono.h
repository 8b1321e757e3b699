#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Base of components that a scene contains once. `instance` gives the component that was created first, or
// nothing once that is destroyed. Unlike the `instance` of SingletonMono, this one never searches for a
// component or creates one. A second component of the type stays, but `instance` ignores it. If T has an
// `OnCreate` of its own, that must begin with ManualSingletonMono::OnCreate().
template <class T>
class ManualSingletonMono : public engine::Component {
public:
    static const engine::Ref<T>& instance() { return singleton; }

protected:
    void OnCreate() override {
        if (!singleton) singleton = static_cast<T*>(this);
    }

private:
    // A PerRun would clear this reference at the end of a run. That is not necessary, because all objects are
    // destroyed then.
    static inline engine::Ref<T> singleton;
};

}  // namespace Orvale
