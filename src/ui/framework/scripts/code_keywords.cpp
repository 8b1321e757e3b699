#include "ui/framework/scripts/code_keywords.h"

#include "engine/text/text.h"
#include "ui/framework/scripts/action.h"

namespace PimLibs::UI::Action {

std::unique_ptr<CodeBase> CodeBase::For(const std::string& line) {
    if (CodeIf::CheckKeyword(line)) return std::make_unique<CodeIf>();
    if (CodeVar::CheckKeyword(line)) return std::make_unique<CodeVar>();
    return nullptr;
}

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

bool CodeIf::ChooseBranch(const Procedure& caller) {
    const Codes& codes = caller.GetCodes();
    address = block->GetAddress() + 1;
    const bool* holds = std::any_cast<bool>(&block->GetReturnObject());
    if (!holds) return Fail();
    const std::string branch = *holds ? "Then" : "Else";
    const int line = GotoKeyword(codes, address, branch);
    if (line < 0) return Fail();
    if (line + 1 == std::ssize(codes) || codes[line + 1] != Action::CodeBegin) return GoBehindEnd(codes);
    block = caller.CreateProcedure(branch, line + 1);
    state = IfState::DoCondition;
    return false;
}

bool CodeIf::GoBehindEnd(const Codes& codes) {
    const int end = GotoKeyword(codes, address, "End If");
    if (end < 0) return Fail();
    address = end + 1;
    return true;
}

// The first such line that lies in no deeper block, or -1.
int CodeIf::GotoKeyword(const Codes& codes, int from, std::string_view keyword) {
    for (int line = from, depth = 0; line < std::ssize(codes); ++line) {
        depth += (codes[line] == Action::CodeBegin) - (codes[line] == Action::CodeEnd);
        if (depth == 0 && codes[line] == keyword) return line;
    }
    return -1;
}

// ---- Assignment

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
    address = block->GetAddress() + 1;
    return true;
}

}  // namespace PimLibs::UI::Action
