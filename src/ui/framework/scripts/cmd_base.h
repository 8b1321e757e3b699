#pragma once

#include <map>
#include <string>

#include "ui/framework/scripts/procedure.h"
#include "ui/framework/view_types.h"

namespace PimLibs::UI::Action {

// What a line such as `ViewAction|target=Main;action=Pop` does. An error that it raises stops the script.
class CmdBase : public IEventSender {
public:
    using Parameters = std::map<std::string, std::string>;

    virtual ~CmdBase() = default;
    virtual bool Execute() { return true; }  // false: not done, call again in the next step
    virtual ScriptValue GetReturnValue() const { return {}; }
    const std::string& GetCommandName() const { return function; }
    bool IsError() const { return isError; }

    // Before each line, in this order.
    virtual void Reset() { isError = false; }
    void SetProcedure(Procedure& procedure) { proc = &procedure; }
    void SetRootProcedure(Procedure& procedure) { rootProc = &procedure; }
    void SetFunction(std::string name) { function = std::move(name); }
    void SetInput(Parameters parameters) { input = std::move(parameters); }

protected:
    const std::string& Input(const std::string& parameter) const;  // an error when the line lacks it
    std::string Decoded(const std::string& parameter) const;
    int Address(const std::string& parameter) const;

    Procedure* proc = nullptr;
    Procedure* rootProc = nullptr;
    bool isError = false;

private:
    std::string function;
    Parameters input;
};
using ICommand = CmdBase;

// A command that gives its procedure a value.
class ValueCommand : public CmdBase {
public:
    ScriptValue GetReturnValue() const override { return result; }

protected:
    bool Return(ScriptValue value);  // and it is done

private:
    ScriptValue result;
};

}  // namespace PimLibs::UI::Action
