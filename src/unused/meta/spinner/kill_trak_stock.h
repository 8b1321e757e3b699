#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/ui/text_widget.h"

namespace engine {
class DateTime;
}

namespace Orvale {

// A limited reward's stock, which seems to sell while the player watches: so many in each half of a day.
struct KillTrakStock {
    KillTrakStock() = default;  // routines take no plain struct

    static constexpr std::array kSales{3000, 2000, 1500, 1000, 800, 500, 500, 400, 200, 90, 10};
    static int HoursSince(const engine::DateTime& start);  // and one more for each day

    std::vector<int> sales{kSales.begin(), kSales.end()};
    int block = 0;  // the half day whose sales end next
    float perSecond = 0;
    int atOpening = 0, counted = 0;

    int PlannedFrom(int first) const;  // the sales of this half day and all after it
    float SpeedIn(int halfDay) const;
    int SoldIn(int halfDay, int hours) const;  // at its speed
    float SecondsOfTick() const;
    bool IsWorthWatching() const { return SecondsOfTick() < 5; }
    std::string Text() const;

    // Goes on for as long as its owner is active, or until the half day has sold out.
    engine::Routine<> Count(engine::Ref<engine::TextWidget> label, bool endsWithBlock);
};

}  // namespace Orvale
