#include "game/day_tries.h"

#include "engine/data/wall_clock.h"
#include "game/d_system.h"
#include "game/helpers/limit_end.h"
#include "game/server_config_manager.h"

namespace Orvale {

using engine::DateTime, engine::TimeSpan;

namespace {
constexpr TimeSpan kOneDay{TimeSpan::kDay};
}

int DayTries::Left(Payment payment) const {
    switch (payment) {
        case Payment::Free:
            return free;
        case Payment::Ticket:
            return tickets;
        default:
            return ads;
    }
}

std::optional<DayTries::Payment> DayTries::Next() const {
    for (const Payment payment : {Payment::Free, Payment::Ticket, Payment::Ad})
        if (Left(payment) >= 1) return payment;
    return std::nullopt;
}

void DayTries::Spend(Payment payment, float secondsShown) const {
    if (payment == Payment::Ticket) {
        DSystem& game = *DSystem::instance();
        // No number floats up for the spent ticket, so `secondsShown` has no effect.
        (game.*addTicket)(-1, /*hidesNumber=*/true, TradeFeature::Unknown, secondsShown);
    } else {
        int& tries = payment == Payment::Free ? free : ads;
        --tries;
    }
}

bool DayTries::TakeAd() const {
    if (ads < 1) return false;
    --ads;
    ++free;
    return true;
}

std::optional<TimeSpan> DayTries::StartDueDay(const std::function<void()>& save,
                                              const std::function<void()>& begin) const {
    if (!ServerConfigManager::instance()->HaveServerTime) return std::nullopt;
    const std::int64_t now = Now().Ticks();
    const bool wasNeverSet = nextDay <= 0;
    if (wasNeverSet) nextDay = DateTime::kMaxTicks;  // LimitEnd makes this the next midnight
    if (LimitEnd(nextDay, NextMidnight())) save();
    if (nextDay <= now) begin();
    return TimeSpan(nextDay - now);
}

DateTime DayTries::Now() {
    const ServerConfigManager& server = *ServerConfigManager::instance();
    return server.HaveServerTime ? server.Now() : engine::WallClock::Now();
}

std::int64_t DayTries::NextMidnight() { return (Now().Date() + kOneDay).Ticks(); }

}  // namespace Orvale
