#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// A component of which the first one made is the one that `instance` gives, until it is destroyed; further
// ones live on beside it. An `OnCreate` of the type calls the one here first.
template <class T>
class ManualSingletonMono : public engine::Component {
public:
    static const engine::Ref<T>& instance() { return singleton; }

protected:
    void OnCreate() override {
        if (!singleton) singleton = static_cast<T*>(this);
    }

private:
    static inline engine::Ref<T> singleton;  // ends with its run, as all objects do
};

}  // namespace Orvale
