#include "ui/framework/scripts/procedure.h"

#include "engine/core/log.h"
#include "engine/text/format.h"
#include "ui/framework/scripts/action.h"
#include "ui/framework/scripts/code_keywords.h"

namespace PimLibs::UI::Action {

Procedure::Procedure(std::string name, std::shared_ptr<const Codes> codes, int entry, Procedure* root)
    : name(std::move(name)), codes(std::move(codes)), pointer(entry), root(root ? *root : *this) {}
Procedure::~Procedure() = default;

std::unique_ptr<Procedure> Procedure::CreateProcedure(std::string blockName, int entry) const {
    return std::make_unique<Procedure>(std::move(blockName), codes, entry, &root);
}

void Procedure::SetCoroutineMode(bool isOn) {
    if (!IsOver()) state = isOn ? TaskState::RunCoroutine : TaskState::Run;
}

void Procedure::Goto(int address) {
    if (address < 0 || address >= std::ssize(*codes)) return;
    pointer = address;
    state = TaskState::Run;  // ends the coroutine mode, too
}

ScriptValue Procedure::GetVariable(const std::string& variable) const {
    const auto found = stackMemory.find(variable);
    return found == stackMemory.end() ? ScriptValue() : found->second;
}

// Executes one step: reads a line, or goes on with the command or statement that was read before.
void Procedure::UpdateProcedure() {
    if (IsOver()) return;
    if (codeCommand)
        RunCommand();
    else if (codeKeyword)
        RunKeyword();
    else
        ReadLine();
}

// A line is "{", "}", a command, or the beginning of an If or an assignment.
void Procedure::ReadLine() {
    if (pointer < 0 || pointer >= std::ssize(*codes)) {
        state = TaskState::Finished;
        return;
    }
    const std::string& line = (*codes)[pointer];
    const bool isBegin = line == Action::CodeBegin, isEnd = line == Action::CodeEnd;
    if (isBegin) ++brace;
    if (isEnd) --brace;
    if (isEnd && brace == 0) {
        state = TaskState::Finished;
        return;
    }
    if (isBegin || isEnd) {
        ++pointer;
        return;
    }

    codeCommand = Action::GetInstance().GetCommand(*this, line, root);
    if (codeCommand) {
        commandAddress = pointer;
        ++pointer;  // to the next line, unless the command is a Goto and changes this
        return;
    }
    codeKeyword = CodeBase::For(line);
    if (!codeKeyword) Fail(engine::Format("Run proc: '{0}' error! {1}", name, line));
}

void Procedure::RunCommand() {
    std::string errorText;  // empty if the command raises no error
    try {
        if (!codeCommand->Execute()) return;
    } catch (const std::exception& error) {
        errorText = std::string(": ") + error.what();
    }
    const auto command = std::exchange(codeCommand, nullptr);
    if (command->IsError() || !errorText.empty())
        Fail(engine::Format("Run proc: '{0}' error at: {1}-> {2}{3}", name, commandAddress,
                            (*codes)[commandAddress], errorText));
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
