#pragma once

#include <functional>
#include <optional>

#include "engine/core/describe.h"
#include "engine/data/date_time.h"
#include "engine/services/service.h"

namespace engine {

// Tells the date and time. The game asks this service because a player can change the device's clock. This
// class uses the device's clock all the same, and scripts can move its time.
class TimeService : public Service<TimeService> {
    DESCRIBED_RECORD()
public:
    // Answers with the local time, or with nothing if the service fails.
    virtual void Ask(std::function<void(std::optional<DateTime>)> onAnswer);

    // ---- For tests and scripts
    void SetDate(const std::string& date);  // such as "2025-03-01" or "2025-03-01 18:30"
    // Acts as if the game had been in the background for some days. Without a window, this moves WallClock;
    // with one, only the time that this service tells.
    void PassDays(double days);

    float delay = 0;      // real seconds until an answer
    bool answers = true;  // if this is false, Ask never answers
    bool fails = false;   // if this is true, Ask answers with nothing

private:
    TimeSpan lead;  // how far this service's time is ahead of the device's clock
};

}  // namespace engine
