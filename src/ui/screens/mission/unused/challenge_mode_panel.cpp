#include "ui/screens/mission/unused/challenge_mode_panel.h"

#include "effects/text_change_eff.h"
#include "engine/data/settings_store.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "ui/host/gui_manager.h"

namespace Orvale {

DESCRIBE(ChallengeHintPanel, Close)
DESCRIBE(NewChallengeModeComponent, HintPanel, HintP2Obj, HintDescLbl, HintP2DescLbl, modeAvailable, OnCloseHint, SetHintDescText)
DESCRIBE(ChallengeIntroduce, Root, DescLabel, descString, Hide)

namespace {

constexpr std::string_view kHintClosedKey = "new_chlg";
constexpr int kChallengeName = 5730;

bool WasChallengeHintClosed() { return engine::SettingsStore::GetInt(std::string(kHintClosedKey), 0) != 0; }
std::string Highlighted(int text) { return engine::Format("<color=#DCB43A>{0}</color>", DUtil::GetString(text)); }

}  // namespace

void ChallengeHintPanel::Close() {
    Object().SetActive(false);
    if (OnClose) OnClose();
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
    hintDescText = engine::Format("1.{0} \n\n2.{1}", DUtil::ParseString(5836, name), DUtil::ParseString(5837, name));
    HintDescLbl->SetText(hintDescText);
}

void NewChallengeModeComponent::ShowChallengeNoti(const std::string& text, engine::Vec3 position) {
    TextChangeEff::Slots().isShowAtPos = true;
    TextChangeEff::Slots().posShow = position;
    if (Object().IsActive()) DSystem::NotiChallenge(text);
}

void ChallengeIntroduce::Show(engine::SceneObject& target) {
    Root->SetPosition(target.Position());
    if (descString.empty()) DescLabel->SetTextId(5851, Highlighted(5853), Highlighted(kChallengeName));
    Object().SetActive(true);
}

}  // namespace Orvale
