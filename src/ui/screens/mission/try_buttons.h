#pragma once

#include "engine/ui/widgets.h"
#include "game/day_tries.h"

namespace Orvale {

// Some modes can be played, or swept (which pays without a fight), only a few times a day (DayTries). They
// have one button for each way to pay for a try: free, with a ticket or with an ad. Only the button for the
// next try shows, or `none` if the player has no try left.
struct TryButtons {
    engine::Ref<engine::Button> free, ticket, ad, none;

    struct Limits {
        int free, ads;  // tries a day
    };

    void Hide() const;
    // The buttons `free` and `ad` show how many tries are left, after the texts with these ids.
    void Show(const DayTries& tries, Limits limits, int freeText, int adText) const;
};

}  // namespace Orvale
