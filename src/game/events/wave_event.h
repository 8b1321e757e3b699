#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// A new wave begins. Nothing posts this event yet, so skills that should end with the wave last for the whole
// battle, such as the prism of SUGReworkSkill.
struct WaveEvent {
    DESCRIBED_NESTED_ENUM(WaveState, int, Start = 0)
    WaveState WaveStateEvt = WaveState::Start;
};

}  // namespace Orvale
