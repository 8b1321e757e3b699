#include "ui/framework/scripts/code_keywords.h"

#include "engine/text/text.h"
#include "ui/framework/scripts/action.h"

namespace PimLibs::UI::Action {

std::unique_ptr<CodeBase> CodeBase::For(const std::string& line) {
    if (CodeIf::CheckKeyword(line)) return std::make_unique<CodeIf>();
    if (CodeVar::CheckKeyword(line)) return std::make_unique<CodeVar>();
    return nullptr;
}

// Prepares the block that begins in the next line.
void CodeBase::OpenNextBlock(const Procedure& caller, std::string name) {
    address = caller.GetAddress() + 1;
    block = caller.CreateProcedure(std::move(name), address);
}

bool CodeBase::StepBlock() {
    block->UpdateProcedure();
    isError = block->IsError();
    return block->IsOver();
}

// ---- If

// Runs the condition's block (CheckCondition prepares it, and RunCheckCondition executes it), and then the
// block behind "Then" or "Else" (DoCondition). Each call executes one step of such a block.
bool CodeIf::Execute(Procedure& caller) {
    if (state == IfState::CheckCondition) {
        OpenNextBlock(caller, "If");
        for (const char* variable : {"A", "B"}) block->SetVariable(variable, caller.GetVariable(variable));
        state = IfState::RunCheckCondition;
        return false;
    }
    if (!StepBlock()) return false;
    if (IsError()) return true;
    return state == IfState::RunCheckCondition ? ChooseBranch(caller) : GoBehindEnd(caller.GetCodes());
}

// Opens the block behind "Then" or "Else". If no block follows this word, the statement is over.
bool CodeIf::ChooseBranch(const Procedure& caller) {
    const Codes& codes = caller.GetCodes();
    address = block->GetAddress() + 1;  // the line after the condition's "}"
    const bool* holds = std::any_cast<bool>(&block->GetReturnObject());
    if (!holds) return Fail();  // the condition's result is neither true nor false
    const std::string branch = *holds ? "Then" : "Else";
    const int line = GotoKeyword(codes, address, branch);
    if (line == kNotFound) return Fail();
    const bool hasBlock = line + 1 < std::ssize(codes) && codes[line + 1] == Action::CodeBegin;
    if (!hasBlock) return GoBehindEnd(codes);
    block = caller.CreateProcedure(branch, line + 1);
    state = IfState::DoCondition;
    return false;
}

// Ends the statement: the caller goes on in the line after "End If".
bool CodeIf::GoBehindEnd(const Codes& codes) {
    const int end = GotoKeyword(codes, address, "End If");
    if (end == kNotFound) return Fail();
    address = end + 1;
    return true;
}

// In spite of its name, this only searches: it returns the first line that is this keyword. Lines inside of
// blocks don't count, because they can belong to another If.
int CodeIf::GotoKeyword(const Codes& codes, int from, std::string_view keyword) {
    int depth = 0;  // the number of blocks around the line
    for (int line = from; line < std::ssize(codes); ++line) {
        if (codes[line] == Action::CodeBegin) ++depth;
        if (codes[line] == Action::CodeEnd) --depth;
        if (depth == 0 && codes[line] == keyword) return line;
    }
    return kNotFound;
}

// ---- Assignment

// Only the text before the "=" counts. It is the variable's name, so it must not contain a space.
bool CodeVar::CheckKeyword(const std::string& line) {
    const auto sides = engine::Split(line, "=");
    return sides.size() == 2 && engine::Trim(sides[0]).find(' ') == std::string_view::npos;
}

bool CodeVar::Execute(Procedure& caller) {
    if (!block) {
        const auto sides = engine::Split(caller.GetCodes()[caller.GetAddress()], "=");
        variable = engine::Trim(sides[0]);
        OpenNextBlock(caller, variable + "=");
        return false;
    }
    if (!StepBlock()) return false;
    if (IsError()) return true;
    caller.SetVariable(variable, block->GetReturnObject());
    address = block->GetAddress() + 1;  // the line after the block's "}"
    return true;
}

}  // namespace PimLibs::UI::Action
