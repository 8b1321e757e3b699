#include "ui/screens/mission/unused/loadout/battle_prepare_challange_ctrl.h"

#include "effects/text_change_eff.h"
#include "engine/data/settings_store.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "ui/host/gui_manager.h"
#include "ui/screens/mission/unused/challenge_hint_panel.h"

namespace Orvale {

DESCRIBE(BattlePrepareChallangeCtrl, toggle, toggleCheck, HintPanel, HintP2Obj, ShowHintBtn, HintOkBtn,
         closeHintBtn)

namespace {

constexpr const char *kChallengeHintKey = "new_chlg", *kChallengeOffKey = "new_chlg_deactive";

}  // namespace

void BattlePrepareChallangeCtrl::OnCreate() {
    HintPanel->OnClose = [this] { OnHintPanelClose(); };
    ShowHintBtn->SetClick([this] { ShowHintPanel(); });
    HintOkBtn->SetClick([this] { HintPanel->Close(); });
    if (closeHintBtn) closeHintBtn->SetClick([this] { OnCloseHint(); });
}

void BattlePrepareChallangeCtrl::ShowHintPanel() { HintPanel->Object().SetActive(true); }

void BattlePrepareChallangeCtrl::Hide() {
    Object().SetActive(false);
    toggle->SetActive(false);
    ShowHintBtn->SetActive(false);
}

void BattlePrepareChallangeCtrl::CheckShowHint() {
    const bool isNew = engine::SettingsStore::GetInt(kChallengeHintKey, 0) == 0;
    HintPanel->Object().SetActive(isNew);
    if (!isNew) HintP2Obj->SetActive(false);
}

void BattlePrepareChallangeCtrl::OnHintPanelClose() {
    if (engine::SettingsStore::GetInt(kChallengeHintKey, 0) == 0 && modeAvailable) HintP2Obj->SetActive(true);
    engine::SettingsStore::SetInt(kChallengeHintKey, 1);
}

void BattlePrepareChallangeCtrl::OnCloseHint() {
    HintP2Obj->SetActive(false);
    GuiManager::instance()->BattleEquipmentShowBoostBonus();
}

void BattlePrepareChallangeCtrl::ShowDeactiveText() {
    using engine::SettingsStore;
    if (!modeAvailable || useChallengeValue || !SettingsStore::GetInt(kChallengeHintKey, 0) ||
        SettingsStore::GetInt(kChallengeOffKey, 0))
        return;
    TextChangeEff::Slots().posShow = toggleCheck->Position() + engine::Vec3{0.2f, 0, 0};
    if (IsActive())
        DSystem::NotiChallenge(
            engine::Format(DUtil::GetString(5834), engine::Format("[DCB43A]{0}[-]", DUtil::GetString(5730))));
    SettingsStore::SetInt(kChallengeOffKey, 1);
}

}  // namespace Orvale
