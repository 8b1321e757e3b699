#pragma once

#include "effects/beams/jagged_line.h"

namespace Orvale {

// The beam of the sound-breaker gun.
class SoundBreakerEffect final : public JaggedLine {
    DESCRIBED(JaggedLine)
};

}  // namespace Orvale
