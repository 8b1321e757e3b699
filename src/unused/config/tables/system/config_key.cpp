/*
 * Finds a key text by its number, through an index on paramId that is rebuilt when the table has
 * loaded.
 */
#include "unused/config/tables/system/config_key.h"

namespace Orvale {

DESCRIBE(KeyParam, paramId, name, key)

void ConfigKey::OnDataLoaded() { RebuildIndexField("paramId"); }

std::string ConfigKey::GetValue(std::uint8_t paramId) const {
    const KeyParam* param = FindRecordByIndex("paramId", paramId);
    return param ? param->key : "";
}

}  // namespace Orvale
