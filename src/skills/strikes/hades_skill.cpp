#include "skills/strikes/hades_skill.h"

namespace Orvale {

DESCRIBE(HadesSkill)

}  // namespace Orvale
