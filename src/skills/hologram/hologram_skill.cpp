#include "skills/hologram/hologram_skill.h"

namespace Orvale {

DESCRIBE(HologramSkill)

}  // namespace Orvale
