#include "ui/framework/scripts/commands/dialog_commands.h"

#include "engine/core/error.h"
#include "engine/text/text.h"
#include "ui/framework/scripts/action.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/view_layer.h"
#include "ui/framework/view_manager.h"

namespace PimLibs::UI::Action {

// If the line has no text, the text that C++ code or another script has left in the session is used once.
std::string DialogCommand::Text() const {
    Session& session = UISystem::GetSession();
    const std::string textOfLine = Decoded("msg");
    if (!engine::Trim(textOfLine).empty() || !session.HaveSession("Message")) return textOfLine;
    const ScriptValue textOfSession = session.GetSession("Message");
    session.SetSession("Message", std::string());
    // A number or a bool in the session counts as no text.
    return textOfSession.type() == typeid(std::string) ? TextOfValue(textOfSession) : "";
}

ViewLayerType DialogCommand::Layer() const {
    return Input("view").empty() ? ViewLayerType::Top : ViewLayerType::Topmost;
}

std::string DialogCommand::Path(const char* usual) const {
    return Input("view").empty() ? usual : Decoded("view");
}

// The player has to touch the dialog, so touches are not blocked while it is open. From now on, the script
// executes only one step in each frame. CmdQuestion ends this when the block for an answer begins. In all
// other cases, the script goes on at this speed after the dialog.
void DialogCommand::WaitResponse(const engine::Ref<Dialog>& opened) {
    if (!opened) throw engine::Error("its dialog did not open");
    dialog = opened;
    isOpened = true;
    rootProc->SetCoroutineMode(true);
    Action::GetInstance().BlockEvent(false);
}

// Whether the dialog is still open. When it has closed, touches are blocked again.
bool DialogCommand::IsWaiting() {
    const bool isOpen =
        dialog && UISystem::GetViewManager()->GetViewLayer(Layer()).GetViewIndex(dialog.Get()) >= 0;
    Action::GetInstance().BlockEvent(!isOpen);
    return isOpen;
}

bool CmdMessage::Execute() {
    if (isOpened) return !IsWaiting();
    WaitResponse(UISystem::GetViewManager()->PushMessage(Text(), Layer(), Path("UI/Message/Message")));
    return false;
}

// Remembers the answer when the player taps this button. The dialog may still be open when the script and
// this command are gone, so the handler holds only a weak pointer.
void CmdQuestion::Hear(engine::Event<>& button, std::string name) {
    button.Add([command = weak_from_this(), name] {
        const auto self = command.lock();
        if (self && self->answer.empty()) self->answer = name;
    });
}

// Opens the dialog, waits until it has closed, and then runs the block that belongs to the answer.
bool CmdQuestion::Execute() {
    if (procedure) return CallProcedure();
    if (!isOpened) {
        const auto question =
            UISystem::GetViewManager()->PushQuestion(Text(), Layer(), Path("UI/Question/Question"));
        WaitResponse(question);
        Hear(question->OnYes, "Yes");
        Hear(question->OnNo, "No");
    }
    if (IsWaiting()) return false;
    if (answer.empty()) return true;                       // the dialog was closed without an answer
    const int address = Address(engine::ToLower(answer));  // the parameter "yes" or "no"
    if (address < 0) return true;                          // the answer has no block
    rootProc->SetCoroutineMode(false);
    InitCall("Question" + answer, address);
    return false;
}

}  // namespace PimLibs::UI::Action
