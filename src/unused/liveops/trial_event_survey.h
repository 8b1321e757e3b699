#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "engine/ui/widgets.h"

// A survey after a trial event, and a swipe. Nothing opens the survey or gives it questions.
namespace Orvale {

class UIQuestion : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(int id, std::string_view question, std::string_view least, std::string_view most);
    int Answer() const;  // from 1 on; 0 for none yet

private:
    engine::Ref<engine::Label> lbquestion, lbmin, lbmax;
    std::vector<engine::Ref<engine::Toggle>> options;  // one at most is on
    int questionid = 0;
};

class TrialEventSurvey : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void OnSend();
    void Hide() { Object().SetActive(false); }

private:
    void OnFrame() override;

    engine::Ref<engine::Button> btnSend;
    std::vector<engine::Ref<UIQuestion>> questions;
};

class DragItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    std::function<void()> OnDragLeft, OnDragRight;
    void OnPress(bool isPressed);

private:
    engine::Vec2 downpos;
};

}  // namespace Orvale
