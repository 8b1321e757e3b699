#include "ui/framework/scripts/procedure.h"

#include "engine/core/log.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "ui/framework/scripts/action.h"

namespace PimLibs::UI::Action {

// A statement of several lines. Execute is called in each step until it answers true.
class CodeBase {
public:
    virtual ~CodeBase() = default;
    virtual bool Execute(Procedure& caller) = 0;

    int address = -1;  // where the caller goes on
    bool isError = false;

protected:
    bool Fail() { return isError = true; }
};

namespace {

// If {…} Then {…} Else {…} End If. The condition sees the caller's A and B.
class CodeIf : public CodeBase {
public:
    bool Execute(Procedure& caller) override {
        if (!block) {
            address = caller.GetAddress() + 1;
            block = caller.CreateProcedure("If", address);
            for (const char* variable : {"A", "B"})
                block->SetVariable(variable, caller.GetVariable(variable));
            return false;
        }
        block->UpdateProcedure();
        if (block->IsError()) return Fail();
        if (!block->IsFinished()) return false;
        return std::exchange(isInBranch, true) ? GoBehindEnd(caller.GetCodes()) : ChooseBranch(caller);
    }

private:
    bool ChooseBranch(const Procedure& caller) {
        const Codes& codes = caller.GetCodes();
        address = block->GetAddress() + 1;
        const bool* holds = std::any_cast<bool>(&block->GetReturnObject());
        if (!holds) return Fail();
        const std::string branch = *holds ? "Then" : "Else";
        const int line = GotoKeyword(codes, branch);
        if (line < 0) return Fail();
        if (line + 1 == std::ssize(codes) || codes[line + 1] != Action::CodeBegin) return GoBehindEnd(codes);
        block = caller.CreateProcedure(branch, line + 1);
        return false;
    }

    bool GoBehindEnd(const Codes& codes) {
        const int end = GotoKeyword(codes, "End If");
        if (end < 0) return Fail();
        address = end + 1;
        return true;
    }

    // The first such line from `address` on that lies in no deeper block.
    int GotoKeyword(const Codes& codes, std::string_view keyword) const {
        for (int line = address, depth = 0; line < std::ssize(codes); ++line) {
            depth += (codes[line] == Action::CodeBegin) - (codes[line] == Action::CodeEnd);
            if (depth == 0 && codes[line] == keyword) return line;
        }
        return -1;
    }

    std::unique_ptr<Procedure> block;
    bool isInBranch = false;
};

// NAME= {…}: the variable gets what the block returns.
class CodeVar : public CodeBase {
public:
    explicit CodeVar(std::string_view variable) : variable(variable) {}

    bool Execute(Procedure& caller) override {
        if (!block) {
            address = caller.GetAddress() + 1;
            block = caller.CreateProcedure(variable + "=", address);
            return false;
        }
        block->UpdateProcedure();
        if (block->IsError()) return Fail();
        if (!block->IsFinished()) return false;
        caller.SetVariable(variable, block->GetReturnObject());
        address = block->GetAddress() + 1;
        return true;
    }

private:
    std::string variable;
    std::unique_ptr<Procedure> block;
};

std::unique_ptr<CodeBase> KeywordOf(const std::string& line) {
    if (line == "If") return std::make_unique<CodeIf>();
    const auto sides = engine::Split(line, "=");
    if (sides.size() != 2 || engine::Trim(sides[0]).find(' ') != std::string_view::npos) return nullptr;
    return std::make_unique<CodeVar>(engine::Trim(sides[0]));
}

}  // namespace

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
    if (line == Action::CodeEnd && --brace == 0) return void(state = TaskState::Finished);
    brace += line == Action::CodeBegin;
    if (line == Action::CodeBegin || line == Action::CodeEnd) return void(++pointer);

    if ((codeCommand = Action::GetInstance().GetCommand(*this, line)))
        commandAddress = pointer++;
    else if (!(codeKeyword = KeywordOf(line)))
        Fail(engine::Format("Run proc: '{0}' error! {1}", name, line));
}

void Procedure::RunCommand() {
    std::string reason;
    try {
        if (!codeCommand->Execute()) return;
    } catch (const std::exception& error) {
        codeCommand->isError = true;
        reason = std::string(": ") + error.what();
    }
    if (std::exchange(codeCommand, nullptr)->isError)
        Fail(engine::Format("Run proc: '{0}' error at: {1}-> {2}{3}", name, commandAddress,
                            (*codes)[commandAddress], reason));
}

void Procedure::RunKeyword() {
    if (!codeKeyword->Execute(*this)) return;
    const auto keyword = std::move(codeKeyword);
    pointer = keyword->address;
    if (keyword->isError) Fail(engine::Format("Run keyword from '{0}' error at: {1}", name, pointer));
}

void Procedure::Fail(const std::string& message) {
    state = TaskState::Error;
    engine::log::Error(message);
}

}  // namespace PimLibs::UI::Action
