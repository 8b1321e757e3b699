#pragma once

#include "ui/framework/view.h"

// The framework's own dialogs. An answer closes the dialog, runs its handlers and is posted as a UI event.
namespace PimLibs::UI {

class Dialog : public View, public IEventSender {
    DESCRIBED(View)
protected:
    void OnSceneStart() override { StartView(); }
    void OnFrame() override { UpdateView(); }
    void StartView() override;
    void Answer(const engine::Event<>& handlers, UIEventType type, std::string_view name);
};

class Message : public Dialog {
    DESCRIBED(Dialog)
public:
    void OK() { Answer(OnOK, UIEventType::Message, "OK"); }
    engine::Event<> OnOK;
};

class Question : public Dialog {
    DESCRIBED(Dialog)
public:
    void Yes() { Answer(OnYes, UIEventType::Question, "Yes"); }
    void No() { Answer(OnNo, UIEventType::Question, "No"); }
    engine::Event<> OnYes, OnNo;
};

}  // namespace PimLibs::UI
