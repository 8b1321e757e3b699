/*
 * Describes the component whose Init keeps the bolt damage, not the original damage.
 */
#include "skills/strikes/zeus_skill.h"
#include "terms/damage_type.h"

namespace Orvale {

DESCRIBE(ZeusSkill)

}  // namespace Orvale
