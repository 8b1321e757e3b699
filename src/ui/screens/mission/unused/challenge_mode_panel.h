#pragma once

#include <functional>
#include <string>

#include "engine/ui/widgets.h"

namespace Orvale {

class ChallengeHintPanel : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Close();

    std::function<void()> OnClose;
};

// Offers a mission in a harder form, and explains that once. No mission has one.
class NewChallengeModeComponent : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void CheckShowHint();
    void ShowHintPanel() { HintPanel->Object().SetActive(true); }
    void OnHintPanelClose();
    void OnCloseHint();
    void Close() { OnCloseHint(); }
    void SetHintDescText();
    void ShowChallengeNoti(const std::string& text, engine::Vec3 position);
    void SetShowPowerGunTextPosition(engine::SceneObject& place) { showPowerGunTextPosition = place; }

    std::function<void(bool isUseChallenge)> OnClickCheckBtn;
    engine::Ref<engine::SceneObject> showPowerGunTextPosition;
    bool modeAvailable = false;
    engine::Ref<ChallengeHintPanel> HintPanel;
    engine::Ref<engine::SceneObject> HintP2Obj;  // the hint's second page

private:
    void OnCreate() override;
    void OnEnable() override;

    engine::Ref<engine::Label> HintDescLbl, HintP2DescLbl;
    std::string hintDescText;
};

// A bubble that introduces the mode at some object.
class ChallengeIntroduce : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show(engine::SceneObject& target);
    void Hide() { Object().SetActive(false); }

private:
    engine::Ref<engine::SceneObject> Root;
    engine::Ref<engine::Label> DescLabel;
    std::string descString;  // with one, the label stays as the template has it
};

}  // namespace Orvale
