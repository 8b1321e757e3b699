#include "ui/framework/scripts/commands/event_commands.h"

#include "engine/text/text.h"
#include "ui/framework/scripts/action.h"
#include "ui/framework/ui_system.h"

namespace PimLibs::UI::Action {

bool CmdPostEvent::Execute() {
    EventParams parameters = engine::Split(Input("eventParam"), ",");
    for (std::string& parameter : parameters) parameter = Action::DecodeString(parameter);
    UISystem::GetEventManager().PostEvent(this, UIEventType::ViewGraph, Decoded("eventName"), parameters);
    return true;
}

// In the first step, the command only begins to listen. Each later step posts the name of the expected event,
// until such an event has arrived. While the command waits, the script executes one step in each frame
// (SetCoroutineMode).
bool CmdWaitEvent::Execute() {
    const bool isDone = waitEventState == WaitEventState::Finish;
    rootProc->SetCoroutineMode(!isDone);
    if (waitEventState == WaitEventState::WaitEvent)
        UISystem::GetEventManager().PostEvent(this, UIEventType::WaitEvent, waitEventName);
    if (waitEventState == WaitEventState::Init) Listen();
    return isDone;
}

void CmdWaitEvent::Listen() {
    waitEventName = Decoded("eventName");
    waitEventState = waitEventName.empty() ? WaitEventState::Finish : WaitEventState::WaitEvent;
    hearing = Action::GetInstance().HearViewGraph([this](std::string_view name) {
        if (name == waitEventName) waitEventState = WaitEventState::Finish;
    });
}

}  // namespace PimLibs::UI::Action
