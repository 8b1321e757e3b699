#pragma once

#include "engine/core/per_run.h"

namespace Orvale {

// A plain object that there is once: made when it is first asked for, and there until the run ends.
//     class MeshManager : public Singleton<MeshManager> { ... };     MeshManager::instance()->Find(name)
// One that holds lists or maps has its destructor in its source file, or every user would compile it.
template <class T>
class Singleton {
public:
    static T* instance() { return &*singleton; }

private:
    static inline engine::PerRun<T> singleton;
};

}  // namespace Orvale
