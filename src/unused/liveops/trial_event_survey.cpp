#include "unused/liveops/trial_event_survey.h"

#include <algorithm>

#include "engine/input/input.h"
#include "game/helpers/game_text.h"
#include "ui/d_message_box.h"

namespace Orvale {

DESCRIBE(UIQuestion, lbquestion, lbmin, lbmax, options)
DESCRIBE(TrialEventSurvey, btnSend, questions, OnSend, Hide)
DESCRIBE(DragItem, OnPress)

void UIQuestion::Init(int id, std::string_view question, std::string_view least, std::string_view most) {
    questionid = id;
    lbquestion->SetText(question);
    lbmin->SetText(least);
    lbmax->SetText(most);
    for (const auto& option : options) option->SetOnSilently(false);
}

int UIQuestion::Answer() const {
    const auto chosen = std::ranges::find_if(options, [](const auto& option) { return option->IsOn(); });
    return chosen == options.end() ? 0 : static_cast<int>(chosen - options.begin()) + 1;
}

void TrialEventSurvey::OnFrame() {
    if (std::ranges::all_of(questions,
                            [](const auto& question) { return !question->IsActive() || question->Answer(); }))
        btnSend->SetInteractable(true);
}

void TrialEventSurvey::OnSend() {
    constexpr int kThanksText = 5808, kHelpText = 5809;
    Hide();
    DMessageBox::instance()->ShowNotice("CONGRATULATIONS!",
                                        DUtil::GetString(kThanksText) + "\n" + DUtil::GetString(kHelpText));
}

void DragItem::OnPress(bool isPressed) {
    constexpr float kLeastWay = 25;
    const engine::Vec2 place = engine::Input::LastPointerPosition().value_or(engine::Vec2());
    if (isPressed) return void(downpos = place);
    const float way = place.x - downpos.x;
    if (way > kLeastWay && OnDragRight) OnDragRight();
    if (way < -kLeastWay && OnDragLeft) OnDragLeft();
}

}  // namespace Orvale
