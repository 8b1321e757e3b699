#include "config/tables/rewards/config_sponsor_tv.h"

namespace Orvale {

DESCRIBE(ConfigSponsorTVItem, id, type, icon, value)
CONFIG_TABLE(ConfigSponsorTV)

void ConfigSponsorTV::OnDataLoaded() { RebuildIndexField("id"); }

}  // namespace Orvale
