#pragma once

#include <string>
#include <vector>

#include "engine/ui/widgets.h"

namespace Orvale {

// A question that is answered with one to five marks.
class QuestionSniper : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void OnBtnUncheckClick(const std::string& mark);  // "1" to "5"; anything else clears it
    void EnableBtn(bool areShown);

    engine::Ref<engine::Label> txtQuest;
    int score = 0;

private:
    std::vector<engine::Ref<engine::Image>> btnUncheck;
};

// Four questions about the sniper mode, which is gone. The answers go nowhere.
class GuiFeedBackSniper : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show();  // in its turn among the popups
    void Hide();
    void EnableOption(bool areShown);

    engine::Ref<engine::SceneObject> BaseDialog;

private:
    void OnSceneStart() override;

    engine::Ref<engine::Label> txtTitle, txtDis;
    std::vector<engine::Ref<QuestionSniper>> question;
};

}  // namespace Orvale
