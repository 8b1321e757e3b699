#pragma once

#include "engine/core/per_run.h"

namespace Orvale {

// The tower's screen. There is no tower yet, so it has no popups waiting.
class TowerInfoView {
public:
    static inline engine::PerRun<int> stackPopup{-1};  // 0 or more: it opens again after its battle
};

}  // namespace Orvale
