#pragma once

#include <cstdint>

#include "engine/core/per_run.h"
#include "engine/math/vector.h"

namespace Orvale {

// The number that floats up when something is spent or gained. The game fills a slot and then raises the
// change list of that thing. Nothing shows the numbers yet.
class TextChangeEff {
public:
    struct ChangeSlots {
        std::int64_t gamemoney = 0, paymoney = 0;
        int tokenamount = 0, estWheelTicket = 0, estCoin = 0, estToken = 0;
        int hijackTicket = 0, raidBossTicket = 0, luckySpinnerTicket = 0;
        int skinpartamount = 0, gunid = 0, skinid = 0;
        int boxId = 0, boxAmout = 0, energy = 0;
        bool isShowAtPos = false;
        engine::Vec3 posShow;
    };

    static ChangeSlots& Slots() {
        static engine::PerRun<ChangeSlots> slots;
        return *slots;
    }
};

}  // namespace Orvale
