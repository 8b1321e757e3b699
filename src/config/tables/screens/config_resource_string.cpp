#include "config/tables/screens/config_resource_string.h"

namespace Orvale {

DESCRIBE(ResourceStringRecord, id, Val)
CONFIG_TABLE(ConfigResourceString)

void ConfigResourceString::OnDataLoaded() { RebuildIndexField("id"); }

}  // namespace Orvale
