#include "engine/core/per_run.h"

#include <vector>

namespace engine {

namespace {
// All PerRun variables that hold a value, in the order in which they got it.
std::vector<PerRunBase*>& UsedInThisRun() {
    static std::vector<PerRunBase*> used;
    return used;
}
}  // namespace

void PerRunBase::RememberToDrop() { UsedInThisRun().push_back(this); }

void PerRunBase::ResetAll() {
    auto& used = UsedInThisRun();
    while (!used.empty()) {  // the destructor of a value may use another variable, which is then added again
        PerRunBase* latest = used.back();
        used.pop_back();
        latest->Drop();
    }
}

}  // namespace engine
