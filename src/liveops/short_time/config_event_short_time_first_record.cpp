#include "liveops/short_time/config_event_short_time_first_record.h"

namespace Orvale {

DESCRIBE(ConfigEventShortTimeFirstRecord, EventName, EventForm, EventStartTimeStamp, EventEndTimeStamp,
         BundleConfigName, Is4D, Theme)

}  // namespace Orvale
