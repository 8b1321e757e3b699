#pragma once

#include "engine/data/date_time.h"
#include "engine/scene/component.h"

namespace Orvale {

// The clock that events trust: the player can't set it.
class RealTimeController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static inline engine::Ref<RealTimeController> Instance;

    std::int64_t RealTimestampSec() const { return realTimestampSec; }  // since 1970; 0 while it isn't known
    engine::DateTime Now() const;                                       // UTC

    std::int64_t realTimestampSec = 0;

private:
    void OnCreate() override { Instance = this; }
};

}  // namespace Orvale
