#include "liveops/event_live_ops_controller.h"

namespace Orvale {

DESCRIBE(EventLiveOpsController)

}  // namespace Orvale
