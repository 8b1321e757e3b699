#pragma once

#include "engine/data/date_time.h"

namespace Orvale {

// What would last longer than it can was begun while the clock was wrong: it counts anew from now, until
// `latest`. True when it was so.
inline bool LimitEnd(engine::DateTime& end, const engine::DateTime& latest) {
    if (end <= latest) return false;
    end = latest;
    return true;
}

}  // namespace Orvale
