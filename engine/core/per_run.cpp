#include "engine/core/per_run.h"

#include <vector>

namespace engine {

namespace {
std::vector<PerRunBase*>& MadeInThisRun() {
    static std::vector<PerRunBase*> made;
    return made;
}
}  // namespace

void PerRunBase::Made() { MadeInThisRun().push_back(this); }

void PerRunBase::ResetAll() {
    auto& made = MadeInThisRun();
    while (!made.empty()) {  // dropping one may make another again
        PerRunBase* last = made.back();
        made.pop_back();
        last->Drop();
    }
}

}  // namespace engine
