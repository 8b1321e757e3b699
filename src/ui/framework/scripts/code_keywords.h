#pragma once

#include "ui/framework/scripts/procedure.h"

namespace PimLibs::UI::Action {

// A statement with blocks: an If or an assignment. A block is a group of lines between "{" and "}". Each
// block is run by a Procedure of its own. The "caller" is the procedure that contains the statement.
class CodeBase {
public:
    // The statement that begins with this line, or null.
    static std::unique_ptr<CodeBase> For(const std::string& line);

    virtual ~CodeBase() = default;
    // Executes one step. The caller repeats this until the result is true, which means that the statement has
    // ended, perhaps with an error.
    virtual bool Execute(Procedure& caller) = 0;
    bool IsError() const { return isError; }
    int GetAddress() const { return address; }  // the number of the line in which the caller goes on

protected:
    void OpenNextBlock(const Procedure& caller, std::string name);
    bool StepBlock();  // executes one step of `block`; true if the block has ended, perhaps with an error
    // Returns true, so that Execute can end with this call.
    bool Fail() {
        isError = true;
        return true;
    }

    std::unique_ptr<Procedure> block;  // the block that is being run
    int address = -1;                  // see GetAddress; -1 before the statement is executed

private:
    bool isError = false;
};

// If {…} Then {…} Else {…} End If. The first block is the condition: its last result must be true or false.
// This block gets copies of the caller's variables A and B, because the commands for comparisons need them.
// The blocks behind Then and Else begin without variables.
class CodeIf : public CodeBase {
public:
    static bool CheckKeyword(const std::string& line) { return line == "If"; }
    bool Execute(Procedure& caller) override;

private:
    static constexpr int kNotFound = -1;  // a result of GotoKeyword
    // Execute describes these states. DoCondition runs the block behind Then or Else.
    enum class IfState { CheckCondition, RunCheckCondition, DoCondition };
    bool ChooseBranch(const Procedure& caller);
    bool GoBehindEnd(const Codes& codes);
    // Only searches: returns the number of the next line that is this keyword.
    static int GotoKeyword(const Codes& codes, int from, std::string_view keyword);

    IfState state = IfState::CheckCondition;
};

// NAME= {…}. This assigns the last result of the block to the variable.
class CodeVar : public CodeBase {
public:
    static bool CheckKeyword(const std::string& line);
    bool Execute(Procedure& caller) override;

private:
    std::string variable;
};

}  // namespace PimLibs::UI::Action
