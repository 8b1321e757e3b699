#pragma once

#include <memory>

#include "ui/framework/dialogs.h"
#include "ui/framework/scripts/commands/jump_commands.h"

namespace PimLibs::UI::Action {

// The base of the two commands that open a dialog. The script waits until the dialog has closed, whether the
// player has answered or not. CmdQuestion then uses the functions of CmdCall to run the block for the answer.
class DialogCommand : public CmdCall {
protected:
    std::string Text() const;  // the parameter `msg`; if it is empty, the value "Message" of the Session
    // The parameter `view` can name another template for the dialog. Such a dialog opens on a higher layer.
    ViewLayerType Layer() const;
    std::string Path(const char* usual) const;             // the template; `usual` if `view` is empty
    void WaitResponse(const engine::Ref<Dialog>& opened);  // begins to wait
    bool IsWaiting();                                      // whether the dialog is still open

    bool isOpened = false;  // whether the dialog was opened, even if it has closed since then

private:
    engine::Ref<Dialog> dialog;
};

// In a script: MessageAction|msg=Well done;view=
class CmdMessage : public DialogCommand {
public:
    bool Execute() override;
};

// In a script: QuestionAction|msg=Go on?;view=;yes=12;no=-1. `yes` and `no` are the numbers of the lines
// where the blocks for the two answers begin. For an answer with a number below 0, nothing is run.
class CmdQuestion : public DialogCommand, public std::enable_shared_from_this<CmdQuestion> {
public:
    bool Execute() override;

private:
    void Hear(engine::Event<>& button, std::string name);

    std::string answer;  // "Yes" or "No"
};

}  // namespace PimLibs::UI::Action
