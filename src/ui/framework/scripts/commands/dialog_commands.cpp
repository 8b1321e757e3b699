#include "ui/framework/scripts/commands/dialog_commands.h"

#include "engine/core/error.h"
#include "engine/text/text.h"
#include "ui/framework/scripts/action.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/view_layer.h"
#include "ui/framework/view_manager.h"

namespace PimLibs::UI::Action {

std::string DialogCommand::Text() const {
    Session& session = UISystem::GetSession();
    if (!engine::Trim(Decoded("msg")).empty() || !session.HaveSession("Message")) return Decoded("msg");
    const ScriptValue kept = session.GetSession("Message");
    session.SetSession("Message", std::string());
    return kept.type() == typeid(std::string) ? TextOfValue(kept) : "";
}

ViewLayerType DialogCommand::Layer() const {
    return Input("view").empty() ? ViewLayerType::Top : ViewLayerType::Topmost;
}

std::string DialogCommand::Path(const char* usual) const {
    return Input("view").empty() ? usual : Decoded("view");
}

void DialogCommand::WaitResponse(const engine::Ref<Dialog>& opened) {
    if (!opened) throw engine::Error("its dialog did not open");
    dialog = opened;
    isOpened = true;
    rootProc->SetCoroutineMode(true);
    Action::GetInstance().BlockEvent(false);
}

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

// The dialog may outlive the script.
void CmdQuestion::Hear(engine::Event<>& button, std::string name) {
    button.Add([command = weak_from_this(), name] {
        if (const auto self = command.lock(); self && self->answer.empty()) self->answer = name;
    });
}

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
    const int address = answer.empty() ? -1 : Address(engine::ToLower(answer));
    if (address < 0) return true;
    rootProc->SetCoroutineMode(false);
    InitCall("Question" + answer, address);
    return false;
}

}  // namespace PimLibs::UI::Action
