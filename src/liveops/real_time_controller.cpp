#include "liveops/real_time_controller.h"

namespace Orvale {

DESCRIBE(RealTimeController, realTimestampSec)

engine::DateTime RealTimeController::Now() const {
    return engine::DateTime::FromUnixSeconds(static_cast<double>(RealTimestampSec()));
}

}  // namespace Orvale
