#include "skills/shock_wave.h"

namespace Orvale {

DESCRIBE(ShockWave)

}  // namespace Orvale
