#pragma once

#include "ui/framework/view.h"

// The two dialogs of the framework, which scripts can open: a message with the button "OK", and a question
// with "Yes" and "No". The buttons call the functions of these names. An answer closes the dialog, calls the
// handlers of OnOK, OnYes or OnNo, and is posted as a UI event.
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
