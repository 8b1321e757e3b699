#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "ui/framework/scripts/script_value.h"

namespace PimLibs::UI::Action {

class CmdBase;
class CodeBase;

using Codes = std::vector<std::string>;

// Runs a script or one of its blocks. A script is a list of lines, and a block is a group of lines between
// "{" and "}". An "address" is the number of a line, from 0 on.
//
// A procedure begins at the line `entry`, and ends when the first block that it has entered ends, or after
// the last line. The blocks of an If, of an assignment and of the command Call are run by further procedures.
// Each has its own variables. The "root" is the procedure of the whole script.
class Procedure {
public:
    // `Run` executes as many steps in a frame as possible. `RunCoroutine` executes one, and is for scripts
    // that wait for something.
    enum class TaskState { Run, RunCoroutine, Error, Finished };

    // Without a `root`, the procedure is a root itself.
    Procedure(std::string name, std::shared_ptr<const Codes> codes, int entry = 0, Procedure* root = nullptr);
    ~Procedure();
    // Makes a procedure for a block of this script. The caller has to execute its steps.
    std::unique_ptr<Procedure> CreateProcedure(std::string blockName, int entry) const;

    void UpdateProcedure();                    // executes one step
    void SetCoroutineMode(bool isOn);          // changes between Run and RunCoroutine
    void Goto(int address);                    // does nothing if the script has no such line
    void Kill() { state = TaskState::Error; }  // stops the procedure, which then counts as failed

    bool IsCoroutineMode() const { return state == TaskState::RunCoroutine; }
    bool IsFinished() const { return state == TaskState::Finished; }
    bool IsError() const { return state == TaskState::Error; }
    bool IsOver() const { return IsFinished() || IsError(); }
    // The number of the line that is read next. After the end, it is the number of the last "}".
    int GetAddress() const { return pointer; }
    const Codes& GetCodes() const { return *codes; }
    const std::string& GetName() const { return name; }

    void SetVariable(const std::string& variable, ScriptValue value) {
        stackMemory[variable] = std::move(value);
    }
    ScriptValue GetVariable(const std::string& variable) const;  // empty if it was never set
    // The last result of a command in this procedure.
    void SetReturnObject(ScriptValue value) { returnObject = std::move(value); }
    const ScriptValue& GetReturnObject() const { return returnObject; }

private:
    void ReadLine();
    void RunCommand();
    void RunKeyword();
    void Fail(const std::string& message);

    std::string name;
    std::shared_ptr<const Codes> codes;
    int pointer;    // see GetAddress
    int brace = 0;  // how many of the blocks that this procedure has entered are open
    Procedure& root;
    TaskState state = TaskState::Run;
    // The command or the statement that is being executed. Both are null before the next line is read.
    std::shared_ptr<CmdBase> codeCommand;
    std::unique_ptr<CodeBase> codeKeyword;
    int commandAddress = 0;                          // the address of `codeCommand`
    std::map<std::string, ScriptValue> stackMemory;  // the variables
    ScriptValue returnObject;
};

}  // namespace PimLibs::UI::Action
