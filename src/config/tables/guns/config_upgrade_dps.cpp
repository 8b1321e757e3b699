#include "config/tables/guns/config_upgrade_dps.h"

namespace Orvale {

DESCRIBE(UpgradeDPSRecord, level, dps, price)
CONFIG_TABLE(ConfigUpgradeDPS)

}  // namespace Orvale
