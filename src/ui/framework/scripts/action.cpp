#include "ui/framework/scripts/action.h"

#include <algorithm>

#include "core/is_one_of.h"
#include "engine/core/log.h"
#include "engine/core/per_run.h"
#include "engine/text/text.h"
#include "ui/framework/ui_system.h"

namespace PimLibs::UI::Action {

namespace {

constexpr int kMostStepsInFrame = 2000;  // a script with more steps is stopped, because it may never end
// The signs of the language, and the names that replace them in texts.
constexpr std::pair<std::string_view, std::string_view> kEscapes[] = {
    {"|", "$VerticalBar"}, {"{", "$LBrace"}, {"}", "$RBrace"},
    {";", "$Semicolon"},   {",", "$Comma"},  {"=", "$Equal"}};

engine::PerRun<Action> theScripts;

// Reads "key=value;key=value". Parts without exactly one "=" are left out.
CmdBase::Parameters ParametersIn(std::string_view list) {
    CmdBase::Parameters parameters;
    for (const std::string& parameter : engine::Split(list, ";"))
        if (const auto sides = engine::Split(parameter, "="); sides.size() == 2)
            parameters[sides[0]] = sides[1];
    return parameters;
}

// Runs the script until it ends or waits for something. A script that waits executes one step in each frame.
void RunForOneFrame(Procedure& procedure) {
    for (int steps = 1;; ++steps) {
        procedure.UpdateProcedure();
        if (steps > kMostStepsInFrame) break;
        if (procedure.IsOver() || procedure.IsCoroutineMode()) return;
    }
    engine::log::Error("Proc: " + procedure.GetName() + " is not response");
    procedure.Kill();
}

}  // namespace

Action::Action() { EventManager::GetInstance().RegisterEventReceiver(*this); }
Action::~Action() { EventManager::GetInstance().UnRegisterEventReceiver(*this); }
Action& Action::GetInstance() { return *theScripts; }

std::shared_ptr<Procedure> Action::RunAction(const std::string& name, const Codes& codes) {
    return listMainProc.emplace_back(std::make_shared<Procedure>(name, std::make_shared<const Codes>(codes)));
}

void Action::UpdateAction() {
    // A script can start others. They are added to the list during this loop, and first run in the next
    // frame.
    for (const auto& procedure : std::vector(listMainProc))
        if (!procedure->IsOver()) RunForOneFrame(*procedure);
    std::erase_if(listMainProc, [](const auto& procedure) { return procedure->IsOver(); });
    // A dialog of a script lets touches through until it closes. If the script was stopped before that,
    // touches have to be blocked again for the next script.
    if (listMainProc.empty()) isBlockEvent = true;
}

void Action::RegisterCommandFactory(ICommandFactory& factory) {
    if (!Orvale::IsOneOf(&factory, listCommandFactory)) listCommandFactory.push_back(&factory);
}

// A line looks like "NAME|key=value;key=value". The name may have another word before it, which is ignored,
// and the parameters may be missing.
std::shared_ptr<CmdBase> Action::GetCommand(Procedure& procedure, const std::string& line,
                                            Procedure& root) const {
    const auto parts = engine::Split(line, "|");
    if (parts.empty() || parts[0].empty()) return nullptr;
    const auto words = engine::Split(parts[0], " ");
    const std::string& name = words.size() > 1 ? words[1] : words[0];
    for (ICommandFactory* factory : listCommandFactory) {
        const auto command = factory->GetCommand(name);
        if (!command) continue;
        command->Reset();
        command->SetProcedure(procedure);
        command->SetRootProcedure(root);
        command->SetFunction(name);
        command->SetInput(ParametersIn(parts.size() > 1 ? parts[1] : ""));
        return command;
    }
    return nullptr;
}

std::string Action::EncodeString(std::string text) {
    for (const auto& [sign, escape] : kEscapes) text = engine::Replace(text, sign, escape);
    return text;
}

std::string Action::DecodeString(std::string text) {
    for (const auto& [sign, escape] : kEscapes) text = engine::Replace(text, escape, sign);
    return text;
}

engine::Subscription Action::HearViewGraph(std::function<void(std::string_view)> handler) {
    const int token = viewGraphEvent->Add(std::move(handler));
    return engine::Subscription([event = viewGraphEvent, token] { event->Remove(token); });
}

bool Action::OnEvent(IEventSender*, UIEventType type, std::string_view name, const EventParams&) {
    if (type == UIEventType::ViewGraph) viewGraphEvent->Raise(name);
    return false;
}

}  // namespace PimLibs::UI::Action
