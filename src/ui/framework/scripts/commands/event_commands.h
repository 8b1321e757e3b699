#pragma once

#include "engine/core/event.h"
#include "ui/framework/scripts/cmd_base.h"

namespace PimLibs::UI::Action {

// PostEvent|eventName;eventParam: its parameters stand between commas.
class CmdPostEvent : public CmdBase {
public:
    bool Execute() override;
};

// WaitEvent|eventName: until that is posted. It tells in each frame what it waits for. Without a name there
// is nothing to wait for.
class CmdWaitEvent : public CmdBase {
public:
    ~CmdWaitEvent() override { hearing.Dispose(); }
    bool Execute() override;

private:
    enum class WaitEventState { Init, WaitEvent, Finish };
    void Listen();

    WaitEventState waitEventState = WaitEventState::Init;
    std::string waitEventName;
    engine::Subscription hearing;
};

}  // namespace PimLibs::UI::Action
