#pragma once

#include "engine/scene/component.h"

namespace Orvale {

namespace detail {
engine::Component* FindSingleton(const engine::TypeInfo& type, bool makeWhenMissing);
}  // namespace detail

// A manager that is a component, found where it stands in the loaded scenes. When there is none, the first
// use makes one on an object of its own, in the active scene; a type that says
// `static constexpr bool kMadeOnDemand = false;` reads as absent instead. It goes with its scene unless it
// makes itself persistent, and then the next use finds or makes another.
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

    // Neither searches nor makes one: for code that may run while a scene is torn down.
    static bool IsInstanceValid() { return static_cast<bool>(singleton); }

private:
    static constexpr bool MadeOnDemand() {
        if constexpr (requires { T::kMadeOnDemand; })
            return T::kMadeOnDemand;
        else
            return true;
    }

    // No PerRun: all objects end with their run, so the next one finds this absent.
    static inline engine::Ref<T> singleton;
};

}  // namespace Orvale
