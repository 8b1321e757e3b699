#pragma once

#include "engine/core/event.h"
#include "ui/framework/scripts/cmd_base.h"

namespace PimLibs::UI::Action {

// PostEvent|eventName;eventParam. Commas separate the parameters of the event.
class CmdPostEvent : public CmdBase {
public:
    bool Execute() override;
};

// WaitEvent|eventName. Waits for an event of this name, which PostEvent in another script can post.
// While the command waits, it posts an event of the type UIEventType::WaitEvent in each frame, so that other
// code knows what the script is waiting for. If the name is empty, the command doesn't wait.
class CmdWaitEvent : public CmdBase {
public:
    ~CmdWaitEvent() override { hearing.Dispose(); }
    bool Execute() override;

private:
    enum class WaitEventState { Init, WaitEvent, Finish };
    void Listen();  // begins to wait

    WaitEventState waitEventState = WaitEventState::Init;
    std::string waitEventName;
    engine::Subscription hearing;  // the subscription to events that scripts post
};

}  // namespace PimLibs::UI::Action
