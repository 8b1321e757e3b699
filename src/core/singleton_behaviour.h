#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// A component that stays for the whole run, whatever scenes come and go. The first one made registers, keeps
// its hierarchy and runs `Init`; a further one takes its whole object with it at once. An `OnCreate` of the
// type calls the one here first.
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
    static inline engine::Ref<T> singleton;  // ends with its run, as all objects do
};

}  // namespace Orvale
