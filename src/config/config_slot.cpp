#include "config/config_slot.h"

#include "config/config_data_table.h"
#include "config/config_loader.h"
#include "engine/core/error.h"
#include "engine/core/per_run.h"

namespace VAzaveziru {

namespace {
engine::PerRun<std::vector<std::unique_ptr<IConfigDataTable>>> tablesOfThisRun;
}

ConfigSlotBase::ConfigSlotBase(const Maker* make, ConfigSlots& all, const char* name, const char* path,
                               bool hasNoFile)
    : make(make), name(name), path(path), hasNoFile(hasNoFile) {
    all.push_back(this);
}

IConfigDataTable* ConfigSlotBase::LoadTable() {
    if (table) return table;
    if (hasNoFile) NewTable().LeaveEmpty();
    if (!path.empty()) ConfigLoader::LoadDataConfig(*this, {path});
    return table;
}

IConfigDataTable& ConfigSlotBase::NewTable() {
    if (!*make) throw engine::Error("no source file has a CONFIG_TABLE line for " + name);
    NewConfigTable made = (*make)();
    table = made.table.get();
    typedTable = made.typedTable;
    tablesOfThisRun->push_back(std::move(made.table));
    return *table;
}

void ConfigSlotBase::Replace(const std::optional<std::string>& text, const std::string& source) {
    IConfigDataTable* const oldTable = table;
    void* const oldTyped = typedTable;
    try {
        NewTable().LoadFromAsset(text, source);
    } catch (...) {
        table = oldTable;
        typedTable = oldTyped;
        throw;
    }
}

void ConfigSlotBase::Drop() {
    table = nullptr;
    typedTable = nullptr;
}

}  // namespace VAzaveziru
