/*
 * Describes the lava component, whose Init keeps only the damage.
 */
#include "skills/strikes/hades_skill.h"
#include "terms/damage_type.h"

namespace Orvale {

DESCRIBE(HadesSkill)

}  // namespace Orvale
