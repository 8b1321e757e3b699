/*
 * Adds a check button and its hint to ChallengeHints, with a callback through which the bool of
 * the player's choice can leave the component.
 */
#pragma once

#include <functional>
#include <string>

#include "engine/ui/widgets.h"
#include "unused/ui/screens/mission/challenge_hints.h"

namespace Orvale {

// Offers a mission in a harder form, and explains that once. No mission has one.
class NewChallengeModeComponent : public ChallengeHints {
    DESCRIBED(ChallengeHints)
public:
    void CheckShowHint();
    void SetHintDescText();
    void ShowChallengeNoti(const std::string& text, engine::Vec3 position);
    // Keeps the object, not a copy of its position, so a later move of that object still counts.
    void SetShowPowerGunTextPosition(engine::SceneObject& place) { showPowerGunTextPosition = place; }
    void GetGunBtnOnClick() {}

    // Calling an empty std::function throws, so it has to be assigned or tested first.
    std::function<void(bool isUseChallenge)> OnClickCheckBtn;
    engine::Ref<engine::SceneObject> showPowerGunTextPosition;

private:
    void OnEnable() override;

    engine::Ref<engine::Button> BtnCheck, HintGetGunBtn, HintOkBtn, ShowHintBtn;
    engine::Ref<engine::Image> BtnSprite, HintBtnSprite;
    engine::Ref<engine::Label> BtnCheckLbl, HintTitleLbl, HintBtnLbl, HintDescLbl, HintP2DescLbl;
    engine::Ref<engine::SceneObject> BtnEff, BtnCheckedObj, HintP2CheckedObj;
    std::string hintDescText;
};

}  // namespace Orvale
