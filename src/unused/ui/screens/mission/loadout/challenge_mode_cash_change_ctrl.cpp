/*
 * Tells the cash before and after a change; Show fills the caption before the panel appears, and
 * either button closes it.
 */
#include "unused/ui/screens/mission/loadout/challenge_mode_cash_change_ctrl.h"

#include "core/util/markup.h"
#include "game/helpers/game_text.h"
#include "game/helpers/numbers.h"

namespace Orvale {

DESCRIBE(ChallengeModeCashChangeCtrl, lbTitle, lbCaption, yesBtn, backBtn)

void ChallengeModeCashChangeCtrl::OnCreate() {
    for (const auto& button : {yesBtn, backBtn}) button->SetClick([this] { Hide(); });
}

void ChallengeModeCashChangeCtrl::Show(int oldCash, int newCash) {
    // Text 8343 takes the coloured text 5730, then the old and new amounts.
    lbCaption->SetTextId(8343, DUtil::GetColorText(DUtil::GetString(5730), "dcb43a"),
                         DUtil::GetStringFormatNum(oldCash), DUtil::GetStringFormatNum(newCash));
    Object().SetActive(true);
}

}  // namespace Orvale
