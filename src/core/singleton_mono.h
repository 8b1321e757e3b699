#pragma once

#include "engine/scene/component.h"

namespace Orvale {

namespace detail {
engine::Component* FindSingleton(const engine::TypeInfo& type, bool makeWhenMissing);
}  // namespace detail

// Base of managers that are components. `instance` finds the component in the loaded scenes. If they have
// none, `instance` creates one on a new object in the active scene. A type with `static constexpr bool
// kMadeOnDemand = false;` is not created, and `instance` is absent instead. The component is destroyed with
// its scene, unless it makes itself persistent. The next call of `instance` then searches again.
//     class GunSystem : public SingletonMono<GunSystem> {
//         DESCRIBED(SingletonMono)
//         ...
//     GunSystem::instance()->GetFirePower();
template <class T, class Base = engine::Component>
class SingletonMono : public Base {
public:
    static const engine::Ref<T>& instance() {
        if (!singleton) [[unlikely]]
            singleton = static_cast<T*>(detail::FindSingleton(T::DescribedType(), MadeOnDemand()));
        return singleton;
    }

    // Whether `instance` has found a component that still exists. This neither searches nor creates anything,
    // so it is safe while a scene is being unloaded.
    static bool IsInstanceValid() { return static_cast<bool>(singleton); }

private:
    static constexpr bool MadeOnDemand() {
        if constexpr (requires { T::kMadeOnDemand; })
            return T::kMadeOnDemand;
        else
            return true;
    }

    // A PerRun would clear this reference at the end of a run. That is not necessary, because all objects are
    // destroyed then, and the reference is absent when the next run begins.
    static inline engine::Ref<T> singleton;
};

}  // namespace Orvale
