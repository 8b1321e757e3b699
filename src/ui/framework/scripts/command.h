#pragma once

#include <functional>

#include "ui/framework/scripts/procedure.h"
#include "ui/framework/view_types.h"

namespace PimLibs::UI::Action {

// What a line such as `ViewAction|target=Main;action=Pop` does. An error that it raises stops the script.
class CmdBase : public IEventSender {
public:
    virtual ~CmdBase() = default;
    virtual bool Execute() = 0;  // false: not done, call again in the next step

    const std::string& Input(const std::string& parameter) const;  // an error when the line lacks it
    std::string Decoded(const std::string& parameter) const;
    int Address(const std::string& parameter) const;

    Procedure* proc = nullptr;
    std::string function;  // the name that the line gives
    std::map<std::string, std::string> input;
    bool isError = false;
};

class ICommandFactory {
public:
    virtual std::shared_ptr<CmdBase> GetCommand(
        const std::string& name) = 0;  // none for a name it doesn't know

protected:
    ~ICommandFactory() = default;
};

// The built-in commands. Each line gets its own, so scripts that wait side by side don't disturb each other.
class CommandFactory final : public ICommandFactory {
public:
    using Maker = std::function<std::shared_ptr<CmdBase>()>;

    CommandFactory();
    std::shared_ptr<CmdBase> GetCommand(const std::string& name) override;
    void AddCommand(const std::string& name, Maker make) { codeToCommand[name] = std::move(make); }

private:
    std::map<std::string, Maker> codeToCommand;
};

}  // namespace PimLibs::UI::Action
