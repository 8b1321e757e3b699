/*
 * Keeps the rows of a property table and its index by key in step, and applies batches of tables.
 */
#include "unused/ui/framework/config_property.h"

#include "engine/core/ordered_map.h"

namespace PimLibs {

DESCRIBE(ConfigPropertyData, Key, DataType, Device, Cloud)
DESCRIBE(ConfigProperty, rows)
DESCRIBE(ConfigBatch, mode, configs)

void ConfigProperty::BuildIndex_Key() {
    Index_Key.clear();
    // emplace() leaves an existing entry alone, so a later row with the same key is only logged.
    for (const ConfigPropertyData& row : rows)
        if (!Index_Key.emplace(row.Key, row).second) engine::log::Error("Duplicated Value " + row.Key);
}

// The last row of a key takes the place of its first one.
void ConfigProperty::Merged() {
    engine::OrderedMap<std::string, ConfigPropertyData> latest;
    for (const ConfigPropertyData& row : rows) latest[row.Key] = row;
    rows.clear();
    for (const auto& [key, row] : latest) rows.push_back(row);
    // The index holds copies of the rows, so it must be built again after they change.
    BuildIndex_Key();
}

void ConfigBatch::Apply() const {
    for (const engine::Ref<BaseConfig>& config : configs) {
        if (mode == BatchMode::Merge) config->Merge();
        // Normal leaves the table untouched, and Merge is already done here.
        if (mode != BatchMode::Singleton) continue;
        config->Singleton();
        config->Register();
    }
}

}  // namespace PimLibs
