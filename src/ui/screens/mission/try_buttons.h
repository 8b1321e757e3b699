#pragma once

#include "engine/ui/widgets.h"
#include "game/day_tries.h"

namespace Orvale {

// The buttons that start a mode with a day's tries, or sweep it: one for each way to pay, of which only the
// next shows, and one for a player who has no try left.
struct TryButtons {
    engine::Ref<engine::Button> free, ticket, ad, none;

    struct Limits {
        int free, ads;  // a day
    };

    void Hide() const;
    void Show(const DayTries& tries, Limits limits, int freeText, int adText) const;
};

}  // namespace Orvale
