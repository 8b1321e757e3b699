/*
 * Finds a number by its paramId, through an index rebuilt when the table has loaded.
 */
#include "unused/config/tables/system/config_param.h"

namespace Orvale {

DESCRIBE(Param, paramId, name, value)

void ConfigParam::OnDataLoaded() { RebuildIndexField("paramId"); }

float ConfigParam::GetValue(int paramId) const {
    const Param* param = FindRecordByIndex("paramId", paramId);
    // A stored 0 and a missing record look alike to the caller.
    return param ? param->value : 0;
}

}  // namespace Orvale
