#include "battle/level/victim.h"

namespace Orvale {

DESCRIBE(Victim, Name)

}  // namespace Orvale
