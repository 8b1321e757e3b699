#pragma once

#include "engine/data/date_time.h"

namespace Orvale {

// An older kind of event, whose battles drop items to exchange. Nothing makes one.
struct EventData {
    engine::DateTime endDateExchangingItem;
    bool isActive = false;
};

}  // namespace Orvale
