#pragma once

#include <cstdint>
#include <functional>
#include <optional>

#include "engine/data/date_time.h"
#include "terms/trade_feature.h"

namespace Orvale {

class DSystem;

// How often the player may play a mode, such as the raid or the hijack. Each day some tries are free. Then
// each try costs a ticket, and when there are none left, a few more tries cost an ad.
//
// This struct only refers to the counts. They are fields of the mode's own record, which the mode saves.
struct DayTries {
    enum class Payment { Free, Ticket, Ad };
    using AddTicket = void (DSystem::*)(int value, bool hidesNumber, TradeFeature reason, float destroyTime);

    int &free, &ads;        // the tries that are left today
    std::int64_t& nextDay;  // ticks of the midnight at which there are new tries
    int& tickets;           // the player's tickets for this mode
    AddTicket addTicket;    // the operation of DSystem that changes `tickets`

    int Left(Payment payment) const;      // how many tries are left that are paid in this way
    std::optional<Payment> Next() const;  // how the next try is paid; none if no try is left
    void Spend(Payment payment, float secondsShown = 2) const;  // `secondsShown` has no effect
    bool TakeAd() const;  // after an ad: turns one of `ads` into a free try. False if `ads` was 0

    // Calls `begin` if a new day has come; `begin` has to set the new tries and `nextDay`. The result is the
    // time until the next day, or none while the server's time is unknown. If `nextDay` was never set, or
    // lies too far ahead because a clock was wrong, it becomes the next midnight, and `save` is called.
    std::optional<engine::TimeSpan> StartDueDay(const std::function<void()>& save,
                                                const std::function<void()>& begin) const;
    static engine::DateTime Now();  // the server's time, or the device's while the server's is unknown
    static std::int64_t NextMidnight();
};

}  // namespace Orvale
