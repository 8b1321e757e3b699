#include "ui/framework/scripts/command.h"

#include <algorithm>
#include <compare>
#include <cstdint>

#include "engine/core/contain.h"
#include "engine/core/log.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "ui/framework/binding/data_bind_context.h"
#include "ui/framework/dialogs.h"
#include "ui/framework/scripts/action.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/user_context.h"
#include "ui/framework/utilities.h"
#include "ui/framework/view_manager.h"

namespace PimLibs::UI::Action {

const std::string& CmdBase::Input(const std::string& parameter) const {
    const auto found = input.find(parameter);
    if (found == input.end()) throw engine::Error("it lacks the parameter " + parameter);
    return found->second;
}

std::string CmdBase::Decoded(const std::string& parameter) const {
    return Action::DecodeString(Input(parameter));
}

int CmdBase::Address(const std::string& parameter) const {
    const auto address = engine::ParseInt<int>(Input(parameter));
    if (!address) throw engine::Error(parameter + " is no address");
    return *address;
}

namespace {

// ---- Values

std::string TextOfValue(const ScriptValue& value) {
    if (const int* number = std::any_cast<int>(&value)) return std::to_string(*number);
    if (const bool* truth = std::any_cast<bool>(&value)) return *truth ? "True" : "False";
    const std::string* text = std::any_cast<std::string>(&value);
    return text ? *text : "";
}

int NumberOfText(std::string_view text) { return engine::ParseInt<int>(engine::Trim(text)).value_or(0); }

ScriptValue CastText(const std::string& text, std::string_view type) {
    if (type == "Number") return NumberOfText(text);
    if (type == "Boolean") return engine::ParseBool(engine::Trim(text)).value_or(false);
    return text;
}

// Of two values of one kind. Texts go by the alphabet, and small letters before their capitals.
std::optional<std::strong_ordering> OrderOf(const ScriptValue& a, const ScriptValue& b) {
    if (a.type() == typeid(int)) return std::any_cast<int>(a) <=> std::any_cast<int>(b);
    if (a.type() == typeid(bool)) return std::any_cast<bool>(a) <=> std::any_cast<bool>(b);
    if (a.type() != typeid(std::string)) return std::nullopt;
    const std::string first = TextOfValue(a), second = TextOfValue(b);
    return std::pair(engine::ToLower(first), second) <=> std::pair(engine::ToLower(second), first);
}

void CmdCompare(CmdBase& line) {
    const ScriptValue a = line.proc->GetVariable("A"), b = line.proc->GetVariable("B");
    line.proc->SetReturnObject(false);
    if (!a.has_value() || !b.has_value()) return;
    if (a.type() != b.type()) return engine::log::Warning("Compare Error: A and B are of different kinds");
    const auto order = OrderOf(a, b);
    if (!order) return;
    const std::map<std::string_view, bool> answers = {
        {"AEqualB", std::is_eq(*order)},   {"ANotEqualB", std::is_neq(*order)},
        {"ALessB", std::is_lt(*order)},    {"ALessEqualB", std::is_lteq(*order)},
        {"AGreaterB", std::is_gt(*order)}, {"AGreaterEqualB", std::is_gteq(*order)}};
    line.proc->SetReturnObject(answers.at(line.function));
}

// Results wrap around in 32 bits.
void CmdOperator(CmdBase& line) {
    const ScriptValue first = line.proc->GetVariable("A"), second = line.proc->GetVariable("B");
    const bool hasBoth = first.has_value() && second.has_value();
    const std::int64_t a = NumberOfText(TextOfValue(first)), b = NumberOfText(TextOfValue(second));
    const std::map<std::string_view, std::int64_t> results = {
        {"Add", a + b}, {"Mul", a * b}, {"Sub", a - b}, {"Div", b ? a / b : 0}};
    const int result = hasBoth ? static_cast<int>(results.at(line.function)) : 0;
    line.proc->SetReturnObject(CastText(std::to_string(result), line.Input("castType")));
}

// "(Number)7": the kind that a literal names, or an empty text.
std::string_view KindOfLiteral(std::string_view name) {
    for (const std::string_view kind : {"String", "Number", "Boolean"})
        if (engine::ToLower(name).starts_with("(" + engine::ToLower(kind) + ")")) return kind;
    return {};
}

void CmdReturn(CmdBase& line) {
    const std::string_view kind = KindOfLiteral(line.function);
    const std::string literal = engine::Replace(line.function.substr(kind.size() + 2), ";", "");
    line.proc->SetReturnObject(CastText(Action::DecodeString(literal), kind));
}

// ---- Sessions and the user's context

void CmdReadSession(CmdBase& line) {
    if (const std::string& name = line.Input("sessionName"); !name.empty())
        line.proc->SetReturnObject(
            CastText(TextOfValue(UISystem::GetSession().GetSession(name)), line.Input("castType")));
}

void CmdWriteSession(CmdBase& line) {
    const std::string name = line.Decoded("sessionName"), value = line.Decoded("sessionValue"),
                      type = line.Input("valueType");
    if (!name.empty() && !value.empty() && !type.empty())
        UISystem::GetSession().SetSession(name, CastText(value, type));
}

void CmdWriteSessionValue(CmdBase& line) {
    if (const ScriptValue value = line.proc->GetVariable(line.Decoded("sessionValue")); value.has_value())
        UISystem::GetSession().SetSession(line.Decoded("sessionName"), value);
}

void CmdHaveSession(CmdBase& line) {
    line.proc->SetReturnObject(UISystem::GetSession().HaveSession(line.Decoded("sessionName")));
}

void CmdClearSession(CmdBase& line) { UISystem::GetSession().ClearSession(line.Decoded("sessionName")); }

void CmdReadUserContext(CmdBase& line) {
    const std::string &name = line.Input("contextName"), &type = line.Input("castType");
    if (name.empty()) return;
    const auto text = UserContext::Instance().Text(name);
    line.proc->SetReturnObject(
        text || type == "Number" || type == "Boolean" ? CastText(text.value_or(""), type) : ScriptValue());
}

void CmdSaveTutorial(CmdBase& line) {
    const std::string key = line.Decoded("Key"), step = line.Decoded("Step");
    engine::Value& property = UserContext::Instance().GetOrCreate(key);
    if (property.IsNull()) property = engine::Value::List();
    engine::Value::List& steps = property.AsList();
    if (std::ranges::count(steps, step, &engine::Value::AsText)) return;
    steps.emplace_back(step);
    engine::log::Info(key + " [ " + step + " ] ");
}

// ---- Views and events

void CmdGoto(CmdBase& line) { line.proc->Goto(line.Address("address")); }

void CmdView(CmdBase& line) {
    const ViewLayerType layer = GetLayerTypeByString(line.Input("target"));
    const std::string& action = line.Input("action");
    const std::string path = action == "Push" || action == "Change" ? line.Input("view") : "";
    ViewManager& views = *UISystem::GetViewManager();
    engine::Contain(&views, [&] {
        const auto current = views.GetCurrentView(layer);
        if (action == "Push") views.PushView(path, layer);
        if (action == "Pop") views.PopView(layer);
        if (action == "Change") views.ChangeView(path, layer);
        if (action == "GoBack" && current) current->GoBack();
        if (action == "GoBackHistory" && current) current->GoBackHistory();
    });
}

void CmdBindDataContext(CmdBase& line) {
    const auto view = UISystem::GetViewManager()->GetCurrentView(GetLayerTypeByString(line.Input("view")));
    const std::string key = line.Decoded("bindKey"), value = line.Decoded("value"),
                      type = line.Input("valueType");
    if (view && view->GetDataBindContext() && !key.empty() && !value.empty() && !type.empty())
        view->GetDataBindContext()->Set(key, CastText(value, type));
}

void CmdPostEvent(CmdBase& line) {
    EventParams parameters = engine::Split(line.Input("eventParam"), ",");
    for (std::string& parameter : parameters) parameter = Action::DecodeString(parameter);
    UISystem::GetEventManager().PostEvent(&line, UIEventType::ViewGraph, line.Decoded("eventName"),
                                          parameters);
}

// ---- Commands that take several steps

class CmdCall : public CmdBase {
public:
    bool Execute() override {
        if (procedure) return StepBlock();
        const int address = Address("address");
        procedure = proc->CreateProcedure(engine::Format("Call {0}", address), address);
        return false;
    }

protected:
    bool StepBlock() {
        if (procedure->IsFinished()) return true;
        procedure->UpdateProcedure();
        return isError = procedure->IsError();
    }

    std::unique_ptr<Procedure> procedure;
};

// Tells in each frame what it waits for. Without a name there is nothing to wait for.
class CmdWaitEvent : public CmdBase {
public:
    ~CmdWaitEvent() override {
        if (token) viewGraphEvent->Remove(token);
    }

    bool Execute() override {
        const std::string name = Decoded("eventName");
        const bool isOver = hasCome || name.empty();
        proc->Root().SetCoroutineMode(!isOver);
        if (isOver) return true;
        if (!token)
            token = viewGraphEvent->Add([this, name](std::string_view posted) { hasCome |= posted == name; });
        else
            UISystem::GetEventManager().PostEvent(this, UIEventType::WaitEvent, name);
        return false;
    }

private:
    std::shared_ptr<engine::Event<std::string_view>> viewGraphEvent = Action::GetInstance().ViewGraphEvent;
    int token = 0;
    bool hasCome = false;
};

// Lets touches through for as long as its dialog is open. One that closes without an answer ends the wait
// too.
class DialogCommand : public CmdCall {
protected:
    template <class Kind>
    using Push = engine::Ref<Kind> (ViewManager::*)(const std::string&, ViewLayerType, const std::string&,
                                                    ViewParams);

    template <class Kind>
    engine::Ref<Kind> Open(Push<Kind> push, const char* usualPath) {
        std::string text = Decoded("msg");
        const std::string view = Decoded("view");
        if (Session& session = UISystem::GetSession();
            engine::Trim(text).empty() && session.HaveSession("Message")) {
            const ScriptValue kept = session.GetSession("Message");
            text = kept.type() == typeid(std::string) ? TextOfValue(kept) : "";
            session.SetSession("Message", std::string());
        }
        const auto opened = ((*UISystem::GetViewManager()).*push)(
            text, view.empty() ? ViewLayerType::Top : ViewLayerType::Topmost, view.empty() ? usualPath : view,
            {});
        if (!opened) throw engine::Error("its dialog did not open");
        dialog = opened;
        isOpened = true;
        proc->Root().SetCoroutineMode(true);
        Action::GetInstance().BlockEvent(false);
        return opened;
    }

    void Hear(engine::Event<>& button, std::string name) {
        button.Add([given = std::weak_ptr(answer), name] {
            if (const auto text = given.lock(); text && text->empty()) *text = name;
        });
    }

    bool IsWaiting() {
        const ViewManager& views = *UISystem::GetViewManager();
        for (int i = 0; dialog && answer->empty() && i < views.GetViewCount(dialog->layerType); ++i)
            if (views.GetView(i, dialog->layerType) == dialog) return true;
        Action::GetInstance().BlockEvent(true);
        return false;
    }

    bool isOpened = false;
    engine::Ref<View> dialog;
    std::shared_ptr<std::string> answer = std::make_shared<std::string>();
};

class CmdMessage : public DialogCommand {
public:
    bool Execute() override {
        if (isOpened) return !IsWaiting();
        Hear(Open<Message>(&ViewManager::PushMessage, "UI/Message/Message")->OnOK, "OK");
        return false;
    }
};

class CmdQuestion : public DialogCommand {
public:
    bool Execute() override {
        if (procedure) return StepBlock();
        if (!isOpened) {
            const auto question = Open<Question>(&ViewManager::PushQuestion, "UI/Question/Question");
            Hear(question->OnYes, "Yes");
            Hear(question->OnNo, "No");
        }
        if (IsWaiting()) return false;
        const int address = answer->empty() ? -1 : Address(engine::ToLower(*answer));
        if (address < 0) return true;
        proc->Root().SetCoroutineMode(false);
        procedure = proc->CreateProcedure(engine::Format("Question{0} {1}", *answer, address), address);
        return false;
    }
};

class InstantCommand : public CmdBase {
public:
    explicit InstantCommand(void (*run)(CmdBase&)) : run(run) {}
    bool Execute() override { return run(*this), true; }

private:
    void (*run)(CmdBase&);
};

template <class Command>
std::shared_ptr<CmdBase> MakeCommand() {
    return std::make_shared<Command>();
}

constexpr std::pair<const char*, void (*)(CmdBase&)> kInstantCommands[] = {
    {"Goto", CmdGoto},
    {"ViewAction", CmdView},
    {"BindData", CmdBindDataContext},
    {"PostEvent", CmdPostEvent},
    {"ReadSession", CmdReadSession},
    {"WriteSession", CmdWriteSession},
    {"WriteSessionValue", CmdWriteSessionValue},
    {"HaveSession", CmdHaveSession},
    {"ClearSession", CmdClearSession},
    {"ReadUserContext", CmdReadUserContext},
    {"SaveTutorial", CmdSaveTutorial},
    {"AEqualB", CmdCompare},
    {"ANotEqualB", CmdCompare},
    {"ALessB", CmdCompare},
    {"ALessEqualB", CmdCompare},
    {"AGreaterB", CmdCompare},
    {"AGreaterEqualB", CmdCompare},
    {"Add", CmdOperator},
    {"Mul", CmdOperator},
    {"Sub", CmdOperator},
    {"Div", CmdOperator}};

}  // namespace

CommandFactory::CommandFactory() {
    for (const auto& [name, run] : kInstantCommands)
        AddCommand(name, [run = run] { return std::make_shared<InstantCommand>(run); });
    AddCommand("Call", MakeCommand<CmdCall>);
    AddCommand("WaitEvent", MakeCommand<CmdWaitEvent>);
    AddCommand("MessageAction", MakeCommand<CmdMessage>);
    AddCommand("QuestionAction", MakeCommand<CmdQuestion>);
}

std::shared_ptr<CmdBase> CommandFactory::GetCommand(const std::string& name) {
    if (const auto found = codeToCommand.find(name); found != codeToCommand.end()) return found->second();
    return KindOfLiteral(name).empty() ? nullptr : std::make_shared<InstantCommand>(CmdReturn);
}

}  // namespace PimLibs::UI::Action
