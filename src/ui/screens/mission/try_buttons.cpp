#include "ui/screens/mission/try_buttons.h"

#include "engine/text/text.h"
#include "game/helpers/game_text.h"

namespace Orvale {

void TryButtons::Hide() const {
    for (const auto& button : {free, ticket, ad, none}) button->SetActive(false);
}

void TryButtons::Show(const DayTries& tries, Limits limits, int freeText, int adText) const {
    using enum DayTries::Payment;
    const auto count = [&](const auto& button, int text, DayTries::Payment payment, int limit) {
        button->SetText("{0} ({1}/{2})", engine::ToUpper(DUtil::GetString(text)), tries.Left(payment), limit);
    };
    count(free, freeText, Free, limits.free);
    count(ad, adText, Ad, limits.ads);
    const auto next = tries.Next();
    Hide();
    (next == Free ? free : next == Ticket ? ticket : next == Ad ? ad : none)->SetActive(true);
}

}  // namespace Orvale
