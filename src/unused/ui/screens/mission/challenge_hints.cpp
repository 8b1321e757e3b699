/*
 * Shows a two-page hint until a stored flag says that it was closed. Closing the first page runs
 * OnHintPanelClose through the callback set in OnCreate, and that may open the second page.
 */
#include "unused/ui/screens/mission/challenge_hints.h"

#include "engine/data/settings_store.h"
#include "engine/text/format.h"
#include "game/helpers/game_text.h"
#include "ui/host/older_gui_manager.h"

namespace Orvale {

DESCRIBE(ChallengeHints, HintPanel, HintP2Obj, modeAvailable)

namespace {
constexpr const char* kHintClosedKey = "new_chlg";
}

std::string ChallengeHints::Highlighted(int text) {
    return engine::Format("<color=#DCB43A>{0}</color>", DUtil::GetString(text));
}

// A missing key reads as 0, so the hint counts as new.
bool ChallengeHints::WasHintClosed() { return engine::SettingsStore::GetInt(kHintClosedKey, 0) != 0; }

void ChallengeHints::OnCreate() {
    HintPanel->OnClose = [this] { OnHintPanelClose(); };
}

void ChallengeHints::ShowHintIfNew() {
    HintPanel->Object().SetActive(!WasHintClosed());
    if (WasHintClosed()) HintP2Obj->SetActive(false);
}

void ChallengeHints::OnHintPanelClose() {
    // Must come before the flag is written below, or the second page would never open.
    if (!WasHintClosed() && modeAvailable) HintP2Obj->SetActive(true);
    engine::SettingsStore::SetInt(kHintClosedKey, 1);
}

void ChallengeHints::OnCloseHint() {
    HintP2Obj->SetActive(false);
    GuiManager::instance()->BattleEquipmentShowBoostBonus();
}

}  // namespace Orvale
