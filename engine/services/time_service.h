#pragma once

#include <functional>
#include <optional>

#include "engine/core/describe.h"
#include "engine/data/date_time.h"
#include "engine/services/service.h"

namespace engine {

// Tells the time of day to a game that does not trust the device's. Locally it is the device's after all,
// unless a script has moved it.
class TimeService : public Service<TimeService> {
    DESCRIBED_RECORD()
public:
    // A reading of the local clock; none when the service fails.
    virtual void Ask(std::function<void(std::optional<DateTime>)> onAnswer);

    void SetDate(const std::string& date);  // "2025-03-01", also with a time
    void PassDays(double days);             // without a window, for the device's clock as well

    float delay = 0;      // real seconds until an answer
    bool answers = true;  // else never
    bool fails = false;

private:
    TimeSpan lead;  // over the device's clock
};

}  // namespace engine
