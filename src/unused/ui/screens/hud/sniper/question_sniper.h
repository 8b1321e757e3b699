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

}  // namespace Orvale
