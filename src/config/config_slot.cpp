#include "config/config_slot.h"

#include "config/config_data_table.h"
#include "config/config_loader.h"
#include "engine/core/error.h"
#include "engine/core/per_run.h"

namespace VAzaveziru {

namespace {
// Owns all tables that slots have created. They stay here after their slot has dropped them, because other
// code may still have pointers to their records.
engine::PerRun<std::vector<std::unique_ptr<IConfigDataTable>>> tablesOfThisRun;
}  // namespace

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
    NewConfigTable created = (*make)();
    table = created.table.get();
    typedTable = created.typedTable;
    tablesOfThisRun->push_back(std::move(created.table));
    return *table;
}

void ConfigSlotBase::Replace(const std::optional<std::string>& text, const std::string& source) {
    IConfigDataTable* const oldTable = table;
    void* const oldTypedTable = typedTable;
    try {
        NewTable().LoadFromAsset(text, source);
    } catch (...) {
        table = oldTable;
        typedTable = oldTypedTable;
        throw;
    }
}

void ConfigSlotBase::Drop() {
    table = nullptr;
    typedTable = nullptr;
}

}  // namespace VAzaveziru
