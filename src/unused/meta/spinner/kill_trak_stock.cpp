/*
 * Imitates a stock that sells off in half-day blocks. SpeedIn turns a block's planned sales into a
 * rate, SoldIn and SecondsOfTick both work from that rate in perSecond, and Count lowers the
 * number on the label tick by tick. perSecond must be set before either is used.
 */
#include "unused/meta/spinner/kill_trak_stock.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "core/string_util.h"
#include "engine/core/random.h"
#include "engine/data/wall_clock.h"
#include "game/helpers/game_text.h"

namespace Orvale {

namespace {
constexpr float kSecondsOfHalfDay = 43200, kTicksForEachSale = 50;
constexpr int kStockLeftText = 8081, kMostInOneTick = 4;
}  // namespace

int KillTrakStock::HoursSince(const engine::DateTime& start) {
    const engine::TimeSpan passed = engine::WallClock::Now() - start;
    return engine::ToInt(passed.TotalDays() + passed.TotalHours());
}

int KillTrakStock::PlannedFrom(int first) const {
    return first >= 0 && first < std::ssize(sales) ? std::accumulate(sales.begin() + first, sales.end(), 0)
                                                   : 0;
}

float KillTrakStock::SpeedIn(int halfDay) const {
    // An index outside the table counts as one sale, which keeps the rate above zero for the
    // division in SecondsOfTick.
    return static_cast<float>(halfDay >= 0 && halfDay < std::ssize(sales) ? sales[halfDay] : 1) /
           kSecondsOfHalfDay;
}

int KillTrakStock::SoldIn(int halfDay, int hours) const {
    // For hours 30 in half day 2 the share is 2.5 - 2 = 0.5, so a block of 1500 has sold 750.
    const float share = static_cast<float>(hours) / 12 - static_cast<float>(halfDay);
    return std::max(0, engine::ToInt(std::floor(share * kSecondsOfHalfDay * perSecond)));
}

// A block of 200 sales gives a tick of 4.32 seconds and one of 90 gives 9.6, so IsWorthWatching
// accepts the first and refuses the second.
float KillTrakStock::SecondsOfTick() const { return 1 / (perSecond * kTicksForEachSale); }

std::string KillTrakStock::Text() const {
    return StringUtil::FormatNumber(atOpening - counted, false) + " " + DUtil::GetString(kStockLeftText);
}

engine::Routine<> KillTrakStock::Count(engine::Ref<engine::TextWidget> label, bool endsWithBlock) {
    for (counted = 0;; label->SetText(Text())) {
        // With the default sales and 10000 at opening, block 0 ends once 7000 or fewer are left.
        // Past the table the plan is 0, and the floor of 1 lets the last block end too.
        if (std::max(PlannedFrom(block + 1), 1) >= atOpening - counted) {
            perSecond = SpeedIn(++block);
            if (endsWithBlock && IsWorthWatching()) co_return;
        }
        // Capped one below the opening stock, so the label stops at 1 and does not reach 0.
        counted = std::min(counted + engine::Random::Range(0, kMostInOneTick + 1), atOpening - 1);
        co_await engine::Seconds(SecondsOfTick());
    }
}

}  // namespace Orvale
