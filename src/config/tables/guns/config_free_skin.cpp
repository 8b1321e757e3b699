/*
 * Describes the columns of a free skin and its table.
 */
#include "config/tables/guns/config_free_skin.h"

namespace Orvale {

DESCRIBE(ConfigFreeSkinRecord, Mission, PicName, TutorialDesc)
CONFIG_TABLE(ConfigFreeSkin)

}  // namespace Orvale
