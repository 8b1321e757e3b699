#pragma once

#include <vector>

#include "engine/ui/widgets.h"
#include "unused/ui/screens/hud/sniper/question_sniper.h"

namespace Orvale {

// Four questions about the sniper mode, which is gone. The answers go nowhere.
class GuiFeedBackSniper : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show();  // asks the popups' queue, which no longer takes it
    void Open();
    void Hide();
    void EnableOption(bool areShown);
    void SetText();
    void OnBtnSubmit() {}
    void OnBtnNo() {}

    engine::Ref<engine::SceneObject> BaseDialog;

private:
    void OnSceneStart() override;

    engine::Ref<engine::Label> txtTitle, txtDis, txtInput;
    std::vector<engine::Ref<QuestionSniper>> question;
};

}  // namespace Orvale
