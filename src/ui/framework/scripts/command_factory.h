#pragma once

#include <functional>

#include "ui/framework/scripts/cmd_base.h"

namespace PimLibs::UI::Action {

// Makes the commands of the script language. Action::RegisterCommandFactory adds further factories.
class ICommandFactory {
public:
    // Null if the factory has no command of this name.
    virtual std::shared_ptr<CmdBase> GetCommand(const std::string& name) = 0;

protected:
    ~ICommandFactory() = default;
};

// Makes the built-in commands. Each line of a script gets a new object, because a command that waits keeps
// its state in the object, and several scripts can wait at the same time.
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
