/*
 * Collects answers to rating questions and thanks the player; apart from that it slides a list and
 * reports swipes. A question's options report their place to OnOptionSelect, which leaves just
 * that one on, and Answer reads the choice back from the toggles, so no copy of it is kept.
 * TrialEventSurvey polls Answer on every frame to release the send button.
 */
#include "unused/liveops/trial_event_survey.h"

#include <algorithm>
#include <cstdlib>

#include "engine/input/input.h"
#include "game/helpers/game_text.h"
#include "ui/d_message_box.h"

namespace Orvale {

DESCRIBE(UIQuestion, lbquestion, lbmin, lbmax, options)
DESCRIBE(TrialEventSurvey, btnSend, questions, OnSend, Hide)
DESCRIBE(TweenScrollView, scrollview)
DESCRIBE(DragItem, OnDragLeft, OnDragRight, OnPress)

void UIQuestion::Init(int id, std::string_view question, std::string_view least, std::string_view most) {
    questionid = id;
    lbquestion->SetText(question);
    lbmin->SetText(least);
    lbmax->SetText(most);
    for (const auto& option : options) option->SetOnSilently(false);
}

void UIQuestion::OnSceneStart() {
    for (int i = 0; i < std::ssize(options); ++i)
        options[i]->changed.Add([this, i](bool) { OnOptionSelect(i + 1); });
}

// The toggles are set silently, since a change reported from here would call this method again
// through the handlers of OnSceneStart.
void UIQuestion::OnOptionSelect(int answer) {
    for (int i = 0; i < std::ssize(options); ++i) options[i]->SetOnSilently(i + 1 == answer);
}

int UIQuestion::Answer() const {
    const auto chosen = std::ranges::find_if(options, [](const auto& option) { return option->IsOn(); });
    return chosen == options.end() ? 0 : static_cast<int>(chosen - options.begin()) + 1;
}

void TrialEventSurvey::OnFrame() {
    // Questions that are switched off need no answer, and with no questions at all the button is
    // released at once.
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

// The time is for one way. Size 300, from 0 to -600 at speed 100 gives (300 + 600) / 100 = 9
// seconds, and the way back takes as long. Speed must be above zero.
void TweenScrollView::StartScroll(int size, int from, int to, float speed) {
    const float seconds = static_cast<float>(size + std::abs(from - to)) / speed;
    const auto place = [view = scrollview, from, to](float share) {
        engine::Box& list = view->Content();
        list.SetOffset(
            {engine::Lerp(static_cast<float>(from), static_cast<float>(to), share), list.Offset().y});
    };
    Stop();
    tweenpos = engine::Tween::Run(*this, seconds, place)
                   .Ease(engine::Ease::Linear)
                   .Loops(-1, engine::Tween::Loop::BackAndForth);
}

void TweenScrollView::OnFrame() {
    if (scrollview->IsDragged()) Stop();
}

void DragItem::OnPress(bool isPressed) {
    constexpr float kLeastWay = 25;
    const engine::Vec2 place = engine::Input::LastPointerPosition().value_or(engine::Vec2());
    if (isPressed) return void(downpos = place);
    // Only the horizontal way counts: from x 100 to 130 runs OnDragRight, from 100 to 70 runs
    // OnDragLeft, and exactly 25 either way runs neither.
    const float way = place.x - downpos.x;
    if (way > kLeastWay && OnDragRight) OnDragRight.Run(Object());
    if (way < -kLeastWay && OnDragLeft) OnDragLeft.Run(Object());
}

}  // namespace Orvale
