#include "ui/framework/scripts/procedure.h"

#include "engine/core/log.h"
#include "engine/text/format.h"
#include "ui/framework/scripts/action.h"
#include "ui/framework/scripts/code_keywords.h"

namespace PimLibs::UI::Action {

Procedure::Procedure(std::string name, std::shared_ptr<const Codes> codes, int entry, Procedure* root)
    : name(std::move(name)), codes(std::move(codes)), pointer(entry), root(root ? *root : *this) {}
Procedure::~Procedure() = default;

std::unique_ptr<Procedure> Procedure::CreateProcedure(std::string itsName, int entry) const {
    return std::make_unique<Procedure>(std::move(itsName), codes, entry, &root);
}

void Procedure::SetCoroutineMode(bool isOn) {
    if (!IsOver()) state = isOn ? TaskState::RunCoroutine : TaskState::Run;
}

void Procedure::Goto(int address) {
    if (address < 0 || address >= std::ssize(*codes)) return;
    pointer = address;
    state = TaskState::Run;
}

ScriptValue Procedure::GetVariable(const std::string& variable) const {
    const auto found = stackMemory.find(variable);
    return found == stackMemory.end() ? ScriptValue() : found->second;
}

void Procedure::UpdateProcedure() {
    if (IsOver()) return;
    codeCommand ? RunCommand() : codeKeyword ? RunKeyword() : ReadLine();
}

void Procedure::ReadLine() {
    if (pointer < 0 || pointer >= std::ssize(*codes)) return void(state = TaskState::Finished);
    const std::string& line = (*codes)[pointer];
    const bool begins = line == Action::CodeBegin, ends = line == Action::CodeEnd;
    if (begins) ++brace;
    if (ends) --brace;
    if (ends && brace == 0) return void(state = TaskState::Finished);
    if (begins || ends) return void(++pointer);

    if ((codeCommand = Action::GetInstance().GetCommand(*this, line, root)))
        commandAddress = pointer++;
    else if (!(codeKeyword = CodeBase::For(line)))
        Fail(engine::Format("Run proc: '{0}' error! {1}", name, line));
}

void Procedure::RunCommand() {
    std::string reason;  // of an error that it has raised
    try {
        if (!codeCommand->Execute()) return;
    } catch (const std::exception& error) {
        reason = std::string(": ") + error.what();
    }
    if (std::exchange(codeCommand, nullptr)->IsError() || !reason.empty())
        Fail(engine::Format("Run proc: '{0}' error at: {1}-> {2}{3}", name, commandAddress,
                            (*codes)[commandAddress], reason));
}

void Procedure::RunKeyword() {
    if (!codeKeyword->Execute(*this)) return;
    const auto keyword = std::move(codeKeyword);
    pointer = keyword->GetAddress();
    if (keyword->IsError()) Fail(engine::Format("Run keyword from '{0}' error at: {1}", name, pointer));
}

void Procedure::Fail(const std::string& message) {
    state = TaskState::Error;
    engine::log::Error(message);
}

}  // namespace PimLibs::UI::Action
