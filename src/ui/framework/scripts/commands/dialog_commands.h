#pragma once

#include <memory>

#include "ui/framework/dialogs.h"
#include "ui/framework/scripts/commands/jump_commands.h"

namespace PimLibs::UI::Action {

// Lets touches through for as long as its dialog is open. It waits until that has closed, with or without an
// answer.
class DialogCommand : public CmdCall {
protected:
    std::string Text() const;  // `msg`, or what the session has under "Message"
    ViewLayerType Layer() const;
    std::string Path(const char* usual) const;
    void WaitResponse(const engine::Ref<Dialog>& opened);
    bool IsWaiting();

    bool isOpened = false;

private:
    engine::Ref<Dialog> dialog;
};

// MessageAction|msg;view
class CmdMessage : public DialogCommand {
public:
    bool Execute() override;
};

// QuestionAction|msg;view;yes;no: calls the block at the answer's address, unless that is below 0.
class CmdQuestion : public DialogCommand, public std::enable_shared_from_this<CmdQuestion> {
public:
    bool Execute() override;

private:
    void Hear(engine::Event<>& button, std::string name);

    std::string answer;  // "Yes" or "No"
};

}  // namespace PimLibs::UI::Action
