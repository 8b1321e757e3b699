#pragma once

#include <map>
#include <string>

#include "ui/framework/scripts/procedure.h"
#include "ui/framework/view_types.h"

namespace PimLibs::UI::Action {

// A command of the script language. For each line such as `ViewAction|target=Main;action=Pop`, a new object
// is made, which gets the parameters and is then executed. If a command raises an error, the script stops.
class CmdBase : public IEventSender {
public:
    using Parameters = std::map<std::string, std::string>;

    virtual ~CmdBase() = default;
    // Returns true if the command is done. Otherwise it waits for something, and is called again in the next
    // step of the script.
    virtual bool Execute() { return true; }
    virtual ScriptValue GetReturnValue() const { return {}; }  // empty unless this is a ValueCommand
    const std::string& GetCommandName() const { return function; }
    bool IsError() const { return isError; }

    // ---- Action::GetCommand calls the following functions before the command is executed. Reset has no
    // effect at present, because each line gets a new object.
    virtual void Reset() { isError = false; }
    void SetProcedure(Procedure& procedure) { proc = &procedure; }
    void SetRootProcedure(Procedure& procedure) { rootProc = &procedure; }
    void SetFunction(std::string name) { function = std::move(name); }  // the command's name
    void SetInput(Parameters parameters) { input = std::move(parameters); }

protected:
    // Input returns a parameter as it is written in the line. Decoded also replaces names such as
    // "$Semicolon" by their signs (Action::DecodeString). Address returns the number of a line of the script.
    // All three raise an error if the parameter is missing, and Address also if it is no number.
    const std::string& Input(const std::string& parameter) const;
    std::string Decoded(const std::string& parameter) const;
    int Address(const std::string& parameter) const;

    Procedure* proc = nullptr;      // the block that contains the line
    Procedure* rootProc = nullptr;  // the whole script
    bool isError = false;           // whether the command has failed without raising an error

private:
    std::string function;
    Parameters input;
};
using ICommand = CmdBase;  // not in use

// A command with a result. An assignment or an If uses the result of the last such command in its block.
class ValueCommand : public CmdBase {
public:
    ScriptValue GetReturnValue() const override { return result; }

protected:
    bool Return(ScriptValue value);  // sets the result

private:
    ScriptValue result;
};

}  // namespace PimLibs::UI::Action
