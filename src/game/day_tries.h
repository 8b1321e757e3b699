#pragma once

#include <cstdint>
#include <functional>
#include <optional>

#include "engine/data/date_time.h"
#include "terms/trade_feature.h"

namespace Orvale {

class DSystem;

// How often a mode may be played: each day some tries are free, then tickets are spent, and then a few more
// cost an ad. The mode's own record keeps the counts.
struct DayTries {
    enum class Payment { Free, Ticket, Ad };
    using AddTicket = void (DSystem::*)(int value, bool invi, TradeFeature reason, float destroyTime);

    int &free, &ads;
    std::int64_t& nextDay;  // ticks of the midnight that brings new ones
    int& tickets;
    AddTicket addTicket;

    int Left(Payment payment) const;
    std::optional<Payment> Next() const;  // none when nothing is left
    void Spend(Payment payment, float secondsShown = 2) const;
    bool TakeAd() const;  // one has been watched: it becomes a free try

    // Calls `begin` when the next day is due, and gives the time until the one after; none without a server
    // time. A `nextDay` that was not set yet, or by a wrong clock, is set anew: `save` keeps it.
    std::optional<engine::TimeSpan> StartDueDay(const std::function<void()>& save,
                                                const std::function<void()>& begin) const;
    static engine::DateTime Now();
    static std::int64_t NextMidnight();
};

}  // namespace Orvale
