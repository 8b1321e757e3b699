/*
 * Joins type, hat and shield into the key that GetConfigByKeyFind compares, so records must be
 * parsed before a search.
 */
#include "unused/config/tables/enemies/config_info_zb.h"

#include "engine/text/format.h"

namespace Orvale {

DESCRIBE(InfoZBConfig, TypeZombie, (HaveHat, "0"), (HaveShield, "0"), IdString, des)

void InfoZBConfig::ParseData() { keyFind = engine::Format("{0}{1}{2}", TypeZombie, HaveHat, HaveShield); }

}  // namespace Orvale
