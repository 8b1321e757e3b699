#pragma once

#include "effects/beams/jagged_line.h"

namespace Orvale {

// The lightning in the sound-breaker gun. See EF_GunSoundBreakerLighting_01.
class SoundBreakerEffect final : public JaggedLine {
    DESCRIBED(JaggedLine)
};

}  // namespace Orvale
