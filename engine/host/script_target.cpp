#include "engine/host/script_target.h"

namespace engine {

namespace {

struct TargetEntry {
    const TypeInfo& (*type)();
    void* (*find)();
};

// The list is made by its first use, because targets register before main(), in any order.
std::vector<TargetEntry>& TargetEntries() {
    static std::vector<TargetEntry> entries;
    return entries;
}

}  // namespace

void ScriptTarget::Add(const TypeInfo& (*type)(), void* (*find)()) {
    TargetEntries().push_back({type, find});
}

void* ScriptTarget::Of(const TypeInfo& type) {
    for (const TargetEntry& entry : TargetEntries())
        if (&entry.type() == &type) return entry.find();
    return nullptr;
}

}  // namespace engine
