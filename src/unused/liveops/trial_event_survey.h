#pragma once

#include <string_view>
#include <vector>

#include "engine/ui/widget_call.h"
#include "engine/ui/widgets.h"

// A survey after a trial event, and a swipe. Nothing opens the survey or gives it questions.
namespace Orvale {

class UIQuestion : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(int id, std::string_view question, std::string_view least, std::string_view most);
    int Answer() const;               // from 1 on; 0 for none yet
    void OnOptionSelect(int answer);  // which stays, also when it is tapped again

private:
    void OnSceneStart() override;

    engine::Ref<engine::Label> lbquestion, lbmin, lbmax;
    std::vector<engine::Ref<engine::Toggle>> options;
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

// A list that slides to and fro, until it is dragged.
class TweenScrollView : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void StartScroll(int size, int from, int to, float speed);
    void Stop() { tweenpos.Kill(); }
    bool IsSliding() const { return tweenpos.IsRunning(); }

private:
    void OnFrame() override;

    engine::Ref<engine::ScrollView> scrollview;
    engine::Tween tweenpos;
};

// Tells of a swipe.
class DragItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void OnPress(bool isPressed);

private:
    engine::WidgetCall OnDragLeft, OnDragRight;
    engine::Vec2 downpos;
};

}  // namespace Orvale
