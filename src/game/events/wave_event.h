#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// A new wave begins. Nothing posts this event yet. So the prism of SUGReworkSkill, which would end with the
// wave, stands for the whole battle.
struct WaveEvent {
    DESCRIBED_NESTED_ENUM(WaveState, int, Start = 0)
    WaveState WaveStateEvt = WaveState::Start;
};

}  // namespace Orvale
