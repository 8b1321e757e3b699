#pragma once

#include "engine/core/per_run.h"

namespace Orvale {

// Base of classes with a single object that is no component. The object is created at the first call of
// `instance`, and exists until the run ends.
//     class MeshManager : public Singleton<MeshManager> { ... };     MeshManager::instance()->Find(name)
// If the class contains lists or maps, define its destructor in the source file. Otherwise every file that
// uses the class has to compile the destructor.
template <class T>
class Singleton {
public:
    static T* instance() { return &*singleton; }

private:
    static inline engine::PerRun<T> singleton;
};

}  // namespace Orvale
