#pragma once

#include "ui/view.h"

namespace Orvale {

// The raid boss's room. There is none yet.
class RaidBoss_QZ2_View : public View {
public:
    static inline engine::Ref<RaidBoss_QZ2_View> Instance;

    bool WaitingShowEffectEXPIncrease = false;  // a point of the pass is still to fly in
};

}  // namespace Orvale
