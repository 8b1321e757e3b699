#pragma once

#include <functional>
#include <string>

#include "engine/ui/widgets.h"
#include "ui/screens/mission/unused/challenge_hint_panel.h"

namespace Orvale {

// Offers a mission in a harder form, and explains that once. No mission has one.
class NewChallengeModeComponent : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr int kChallengeName = 5730;  // a text
    static std::string Highlighted(int text);

    void CheckShowHint();
    void ShowHintPanel() { HintPanel->Object().SetActive(true); }
    void OnHintPanelClose();
    void OnCloseHint();
    void Close() { OnCloseHint(); }
    void SetHintDescText();
    void ShowChallengeNoti(const std::string& text, engine::Vec3 position);
    void SetShowPowerGunTextPosition(engine::SceneObject& place) { showPowerGunTextPosition = place; }
    void GetGunBtnOnClick() {}

    std::function<void(bool isUseChallenge)> OnClickCheckBtn;
    engine::Ref<engine::SceneObject> showPowerGunTextPosition;
    bool modeAvailable = false;
    engine::Ref<ChallengeHintPanel> HintPanel;
    engine::Ref<engine::SceneObject> HintP2Obj;  // the hint's second page

private:
    void OnCreate() override;
    void OnEnable() override;

    engine::Ref<engine::Button> BtnCheck, HintGetGunBtn, HintOkBtn, ShowHintBtn;
    engine::Ref<engine::Image> BtnSprite, HintBtnSprite;
    engine::Ref<engine::Label> BtnCheckLbl, HintTitleLbl, HintBtnLbl, HintDescLbl, HintP2DescLbl;
    engine::Ref<engine::SceneObject> BtnEff, BtnCheckedObj, HintP2CheckedObj;
    std::string hintDescText;
};

}  // namespace Orvale
