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

// Reads a script from one of its lines on, a step at a time, until the block that it opens first closes.
// Blocks that are called, or belong to an If or an assignment, are procedures of their own.
class Procedure {
public:
    enum class TaskState { Run, RunCoroutine, Error, Finished };  // RunCoroutine: one step in each frame

    Procedure(std::string name, std::shared_ptr<const Codes> codes, int entry = 0, Procedure* root = nullptr);
    ~Procedure();
    std::unique_ptr<Procedure> CreateProcedure(std::string name, int entry) const;  // its maker steps it

    void UpdateProcedure();
    void SetCoroutineMode(bool isOn);
    void Goto(int address);  // nothing happens for one outside the script
    void Kill() { state = TaskState::Error; }

    bool IsCoroutineMode() const { return state == TaskState::RunCoroutine; }
    bool IsFinished() const { return state == TaskState::Finished; }
    bool IsError() const { return state == TaskState::Error; }
    bool IsOver() const { return IsFinished() || IsError(); }
    int GetAddress() const { return pointer; }
    const Codes& GetCodes() const { return *codes; }
    const std::string& GetName() const { return name; }

    void SetVariable(const std::string& variable, ScriptValue value) {
        stackMemory[variable] = std::move(value);
    }
    ScriptValue GetVariable(const std::string& variable) const;
    void SetReturnObject(ScriptValue value) { returnObject = std::move(value); }
    const ScriptValue& GetReturnObject() const { return returnObject; }

private:
    void ReadLine();
    void RunCommand();
    void RunKeyword();
    void Fail(const std::string& message);

    std::string name;
    std::shared_ptr<const Codes> codes;
    int pointer, brace = 0;
    Procedure& root;
    TaskState state = TaskState::Run;
    std::shared_ptr<CmdBase> codeCommand;
    int commandAddress = 0;
    std::unique_ptr<CodeBase> codeKeyword;
    std::map<std::string, ScriptValue> stackMemory;
    ScriptValue returnObject;
};

}  // namespace PimLibs::UI::Action
