#include "effects/beams/sound_breaker_effect.h"

namespace Orvale {

DESCRIBE(SoundBreakerEffect)

}  // namespace Orvale
