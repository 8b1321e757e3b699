#include "ui/screens/mission/unused/new_challenge_mode_component.h"

#include "effects/text_change_eff.h"
#include "engine/data/settings_store.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "ui/host/gui_manager.h"

namespace Orvale {

DESCRIBE(NewChallengeModeComponent, BtnCheck, BtnSprite, BtnCheckLbl, BtnEff, BtnCheckedObj, ShowHintBtn,
         HintPanel, HintTitleLbl, HintDescLbl, HintGetGunBtn, HintOkBtn, HintBtnLbl, HintBtnSprite, HintP2Obj,
         HintP2DescLbl, HintP2CheckedObj, modeAvailable, GetGunBtnOnClick, ShowHintPanel, OnCloseHint,
         SetHintDescText)

namespace {

constexpr std::string_view kHintClosedKey = "new_chlg";
bool WasChallengeHintClosed() { return engine::SettingsStore::GetInt(std::string(kHintClosedKey), 0) != 0; }

}  // namespace

std::string NewChallengeModeComponent::Highlighted(int text) {
    return engine::Format("<color=#DCB43A>{0}</color>", DUtil::GetString(text));
}

void NewChallengeModeComponent::OnCreate() {
    HintPanel->OnClose = [this] { OnHintPanelClose(); };
}

void NewChallengeModeComponent::OnEnable() {
    if (modeAvailable) CheckShowHint();
}

void NewChallengeModeComponent::CheckShowHint() {
    if (WasChallengeHintClosed()) {
        HintP2Obj->SetActive(false);
        HintPanel->Object().SetActive(false);
    } else {
        HintP2DescLbl->SetTextId(5731, Highlighted(5830), Highlighted(kChallengeName));
        ShowHintPanel();
    }
}

void NewChallengeModeComponent::OnHintPanelClose() {
    if (!WasChallengeHintClosed() && modeAvailable) HintP2Obj->SetActive(true);
    engine::SettingsStore::SetInt(std::string(kHintClosedKey), 1);
}

void NewChallengeModeComponent::OnCloseHint() {
    HintP2Obj->SetActive(false);
    GuiManager::instance()->BattleEquipmentShowBoostBonus();
}

void NewChallengeModeComponent::SetHintDescText() {
    if (!hintDescText.empty()) return;
    const std::string name = DUtil::GetString(kChallengeName);
    hintDescText =
        engine::Format("1.{0} \n\n2.{1}", DUtil::ParseString(5836, name), DUtil::ParseString(5837, name));
    HintDescLbl->SetText(hintDescText);
}

void NewChallengeModeComponent::ShowChallengeNoti(const std::string& text, engine::Vec3 position) {
    TextChangeEff::Slots().isShowAtPos = true;
    TextChangeEff::Slots().posShow = position;
    if (Object().IsActive()) DSystem::NotiChallenge(text);
}

}  // namespace Orvale
