#include "ui/screens/loading/new_loading.h"

#include "ui/screens/loading/load_in_battle.h"
#include "ui/screens/loading/load_out_battle.h"

namespace Orvale {

DESCRIBE(NewLoading, loadInBattle, loadOutBattle, Atlas, LoadInBattle, ForcedLoadOutBattle, Hide)

namespace {
engine::Ref<NewLoading> newLoadingScreens;
}

const engine::Ref<NewLoading>& NewLoading::Instance() { return newLoadingScreens; }
void NewLoading::OnCreate() { newLoadingScreens = this; }

// Some battles show a hint instead of an enemy. The screen for an enemy then returns the hint's row, and the
// screen for hints shows it.
void NewLoading::LoadInBattle() {
    loadOutBattle->Hide();
    const int hintRow = loadInBattle->Show();
    if (hintRow != 0) ForcedLoadOutBattle(hintRow);
}

void NewLoading::ForcedLoadOutBattle(int forcedConfigAfterLoading) {
    loadInBattle->Hide();
    loadOutBattle->Show(forcedConfigAfterLoading);
}

void NewLoading::Hide() {
    loadInBattle->Hide();
    loadOutBattle->Hide();
}

engine::Ref<engine::Picture> NewLoading::GetSprite(std::string_view name) const {
    return Atlas ? Atlas->Find(name) : nullptr;
}

}  // namespace Orvale
