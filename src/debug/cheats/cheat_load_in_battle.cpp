#include "debug/cheats/cheat_load_in_battle.h"

#include "debug/cheats/cheats_only.h"
#include "ui/screens/loading/load_in_battle.h"

namespace Orvale {

DESCRIBE(CheatLoadInBattle, Contain, TxtRow, TxtText, OnBtnCheatPreRow, OnBtnCheatNextRow, OnBtnCheatPreText,
         OnBtnCheatNextText)

void CheatLoadInBattle::ShowContain(bool show) {
    if (!AreCheatsOn()) return;
    Contain->SetActive(show);
    TxtRow->SetText("-");
    TxtText->SetText("-");
}

void CheatLoadInBattle::StepRow(int direction) {
    if (!AreCheatsOn()) return;
    const auto [battle, text] = Object().GetAbove<LoadInBattle>()->CheatRow(direction);
    TxtRow->SetText(engine::ToText(battle));
    TxtText->SetText(engine::ToText(text));
}

void CheatLoadInBattle::StepText(int direction) {
    if (!AreCheatsOn()) return;
    const int text = Object().GetAbove<LoadInBattle>()->CheatText(direction);
    TxtText->SetText(engine::ToText(text));
}

}  // namespace Orvale
