#pragma once

#include "core/singleton_mono.h"

namespace Orvale {

// Found in the scenes or made by its first use. The first one stays for the run; a later one takes its object
// with it.
template <class T>
class PersistentSingleton : public engine::Component {
public:
    static const engine::Ref<T>& Instance() {
        if (!_instance) _instance = static_cast<T*>(detail::FindSingleton(T::DescribedType(), true));
        return _instance;
    }

protected:
    void OnCreate() override {
        if (_instance && _instance.Get() != this) return Object().Destroy();
        _instance = static_cast<T*>(this);
        Object().Root().Persist();
        _enabled = true;
    }

    bool _enabled = false;

private:
    static inline engine::Ref<T> _instance;
};

namespace NewUGUI {

// Found or made likewise, but the newest one counts, and it goes with its scene.
template <class T>
class Singleton : public engine::Component {
public:
    static const engine::Ref<T>& Instance() {
        if (!_instance) _instance = static_cast<T*>(detail::FindSingleton(T::DescribedType(), true));
        return _instance;
    }

protected:
    void OnCreate() override { _instance = static_cast<T*>(this); }

private:
    static inline engine::Ref<T> _instance;
};

}  // namespace NewUGUI

}  // namespace Orvale
