#include "engine/host/script_target.h"

namespace engine {

namespace {
struct ReachableSingle {
    const TypeInfo& (*type)();
    void* (*find)();
};

std::vector<ReachableSingle>& ReachableSingles() {
    static std::vector<ReachableSingle> singles;
    return singles;
}
}  // namespace

void ScriptTarget::Add(const TypeInfo& (*type)(), void* (*find)()) {
    ReachableSingles().push_back({type, find});
}

void* ScriptTarget::Of(const TypeInfo& type) {
    for (const ReachableSingle& single : ReachableSingles())
        if (&single.type() == &type) return single.find();
    return nullptr;
}

}  // namespace engine
