#include "ui/screens/mission/try_buttons.h"

#include <algorithm>

#include "engine/text/text.h"
#include "game/helpers/game_text.h"

namespace Orvale {

void TryButtons::Hide() const {
    for (const auto& button : {free, ticket, ad, none}) button->SetActive(false);
}

void TryButtons::Show(const DayTries& tries, Limits limits, int freeText, int adText) const {
    using enum DayTries::Payment;
    // Writes, for example, "FREE (1/2)". On the day on which a membership ends, the player may have one more
    // try than the limit without a membership allows. The limit is then raised, or "(2/1)" would show.
    const auto showCount = [&](const auto& button, int text, DayTries::Payment payment, int limit) {
        const int left = tries.Left(payment);
        button->SetText("{0} ({1}/{2})", engine::ToUpper(DUtil::GetString(text)), left,
                        std::max(limit, left));
    };
    showCount(free, freeText, Free, limits.free);
    showCount(ad, adText, Ad, limits.ads);
    const auto next = tries.Next();
    Hide();
    const auto& shown = next == Free ? free : next == Ticket ? ticket : next == Ad ? ad : none;
    shown->SetActive(true);
}

}  // namespace Orvale
