#include "skills/strikes/zeus_skill.h"

namespace Orvale {

DESCRIBE(ZeusSkill)

}  // namespace Orvale
