#include "liveops/config_event_live_ops_record.h"

namespace Orvale {

DESCRIBE(ConfigEventLiveOpsRecord, EventName, EventNameDes, strEventType, EventStartTimeStamp,
         EventEndTimeStamp, BundleConfigName, BundleIntro, EventLiveOpsType, IsLocal)

}  // namespace Orvale
