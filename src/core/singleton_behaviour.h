#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Base of components that exist once and stay for the whole run, even when scenes are unloaded. The first
// component of the type makes its whole hierarchy persistent and calls `Init`. If another scene contains a
// second one, its whole object is destroyed at once. If T has an `OnCreate` of its own, that must begin with
// SingletonBehaviour::OnCreate().
template <class T>
class SingletonBehaviour : public engine::Component {
public:
    static const engine::Ref<T>& Instance() { return singleton; }

protected:
    SingletonBehaviour() = default;

    void OnCreate() override { InitSingleton(); }
    virtual void Init() {}

    void InitSingleton() {
        if (singleton) {
            Object().Destroy();
            return;
        }
        singleton = static_cast<T*>(this);
        Object().Root().Persist();
        Init();
    }

private:
    // A PerRun would clear this reference at the end of a run. That is not necessary, because all objects are
    // destroyed then.
    static inline engine::Ref<T> singleton;
};

}  // namespace Orvale
