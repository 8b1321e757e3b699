/*
 * Wires the buttons of the challenge hints and gives a notice about the mode being off.
 * ShowDeactiveText marks the notice as given in the settings store, and that mark stops it the
 * next time.
 */
#include "unused/ui/screens/mission/loadout/battle_prepare_challange_ctrl.h"

#include "effects/text_change_eff.h"
#include "engine/data/settings_store.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"

namespace Orvale {

DESCRIBE(BattlePrepareChallangeCtrl, toggle, toggleCheck, ShowHintBtn, HintOkBtn, closeHintBtn)

namespace {

constexpr const char* kChallengeOffKey = "new_chlg_deactive";

}  // namespace

void BattlePrepareChallangeCtrl::OnCreate() {
    ChallengeHints::OnCreate();
    ShowHintBtn->SetClick([this] { ShowHintPanel(); });
    HintOkBtn->SetClick([this] { HintPanel->Close(); });
    if (closeHintBtn) closeHintBtn->SetClick([this] { OnCloseHint(); });
}

void BattlePrepareChallangeCtrl::Hide() {
    Object().SetActive(false);
    toggle->SetActive(false);
    ShowHintBtn->SetActive(false);
}

void BattlePrepareChallangeCtrl::ShowDeactiveText() {
    using engine::SettingsStore;
    // Goes on only if the mode is on offer but switched off, its hint was closed before, and no
    // mark is stored; a missing mark reads as 0.
    if (!modeAvailable || useChallengeValue || !WasHintClosed() || SettingsStore::GetInt(kChallengeOffKey, 0))
        return;
    // Places the notice 0.2 along x from the check mark.
    TextChangeEff::Slots().posShow = toggleCheck->Position() + engine::Vec3{0.2f, 0, 0};
    if (IsActive())
        DSystem::NotiChallenge(engine::Format(DUtil::GetString(5834), Highlighted(kChallengeName)));
    SettingsStore::SetInt(kChallengeOffKey, 1);
}

}  // namespace Orvale
