/*
 * Turns the text of a clicked mark into a score and lights that many images, counted from the
 * first.
 */
#include "unused/ui/screens/hud/sniper/question_sniper.h"

#include "engine/core/log.h"

namespace Orvale {

DESCRIBE(QuestionSniper, txtQuest, btnUncheck, OnBtnUncheckClick)

void QuestionSniper::EnableBtn(bool areShown) {
    for (const auto& mark : btnUncheck) mark->SetEnabled(areShown);
}

void QuestionSniper::OnBtnUncheckClick(const std::string& mark) {
    // "3" gives 3 and lights indices 0 to 2; "6", "12" and an empty text give 0 and light none.
    score = mark.size() == 1 && mark[0] >= '1' && mark[0] <= '5' ? mark[0] - '0' : 0;
    for (std::size_t i = 0; i < btnUncheck.size(); ++i)
        btnUncheck[i]->SetEnabled(static_cast<int>(i) < score);
}

}  // namespace Orvale
