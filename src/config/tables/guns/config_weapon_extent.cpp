#include "config/tables/guns/config_weapon_extent.h"

namespace Orvale {

// A text beside a field is the value of an empty cell. Of all other fields, only texts may be empty.
DESCRIBE(ConfigWeaponExtentRecord, (idItem, "0"), gunName, (dismembermentType, "0"), (bulletSize, "0"),
         (HPTrigger, "0"), (canUseXray, "0"))
CONFIG_TABLE(ConfigWeaponExtent)

}  // namespace Orvale
