#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// A new wave begins. Nothing tells it yet, so what waits for it stays for the whole battle.
struct WaveEvent {
    DESCRIBED_NESTED_ENUM(WaveState, int, Start = 0)
    WaveState WaveStateEvt = WaveState::Start;
};

}  // namespace Orvale
