#pragma once

#include "ui/framework/scripts/procedure.h"

namespace PimLibs::UI::Action {

// A statement of several lines. It runs its blocks as procedures of their own.
class CodeBase {
public:
    static std::unique_ptr<CodeBase> For(const std::string& line);  // none: no statement begins so

    virtual ~CodeBase() = default;
    virtual bool Execute(Procedure& caller) = 0;  // in each step, until it answers true
    bool IsError() const { return isError; }
    int GetAddress() const { return address; }  // where the caller goes on

protected:
    void OpenNextBlock(const Procedure& caller, std::string name);
    bool StepBlock();  // true when that has ended, perhaps with an error
    bool Fail() { return isError = true; }

    std::unique_ptr<Procedure> block;
    int address = -1;

private:
    bool isError = false;
};

// If {…} Then {…} Else {…} End If. The condition sees the caller's A and B.
class CodeIf : public CodeBase {
public:
    static bool CheckKeyword(const std::string& line) { return line == "If"; }
    bool Execute(Procedure& caller) override;

private:
    enum class IfState { CheckCondition, RunCheckCondition, DoCondition };
    bool ChooseBranch(const Procedure& caller);
    bool GoBehindEnd(const Codes& codes);
    static int GotoKeyword(const Codes& codes, int from, std::string_view keyword);

    IfState state = IfState::CheckCondition;
};

// NAME= {…}: the variable gets what the block returns.
class CodeVar : public CodeBase {
public:
    static bool CheckKeyword(const std::string& line);
    bool Execute(Procedure& caller) override;

private:
    std::string variable;
};

}  // namespace PimLibs::UI::Action
