/*
 * Decides when the challenge hint may appear, fills its texts and places the notices of the mode.
 * Enabling the component starts the check if the mode is on offer, and the second page gets its
 * text before ShowHintIfNew is called.
 */
#include "unused/ui/screens/mission/new_challenge_mode_component.h"

#include "effects/text_change_eff.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"

namespace Orvale {

DESCRIBE(NewChallengeModeComponent, BtnCheck, BtnSprite, BtnCheckLbl, BtnEff, BtnCheckedObj, ShowHintBtn,
         HintTitleLbl, HintDescLbl, HintGetGunBtn, HintOkBtn, HintBtnLbl, HintBtnSprite, HintP2DescLbl,
         HintP2CheckedObj, GetGunBtnOnClick, ShowHintPanel, OnCloseHint, SetHintDescText)

void NewChallengeModeComponent::OnEnable() {
    if (modeAvailable) CheckShowHint();
}

void NewChallengeModeComponent::CheckShowHint() {
    if (!WasHintClosed()) HintP2DescLbl->SetTextId(5731, Highlighted(5830), Highlighted(kChallengeName));
    ShowHintIfNew();
}

void NewChallengeModeComponent::SetHintDescText() {
    // The stored text is also the sign that the label was filled, so it is built once, as two
    // numbered points.
    if (!hintDescText.empty()) return;
    const std::string name = DUtil::GetString(kChallengeName);
    hintDescText =
        engine::Format("1.{0} \n\n2.{1}", DUtil::ParseString(5836, name), DUtil::ParseString(5837, name));
    HintDescLbl->SetText(hintDescText);
}

void NewChallengeModeComponent::ShowChallengeNoti(const std::string& text, engine::Vec3 position) {
    // The place goes into the effect's slots ahead of the notice, and is written even if this
    // object is inactive and no notice follows.
    TextChangeEff::Slots().isShowAtPos = true;
    TextChangeEff::Slots().posShow = position;
    if (Object().IsActive()) DSystem::NotiChallenge(text);
}

}  // namespace Orvale
