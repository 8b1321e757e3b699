#pragma once

#include <functional>

#include "ui/framework/scripts/cmd_base.h"

namespace PimLibs::UI::Action {

class ICommandFactory {
public:
    // None for a name that it doesn't know.
    virtual std::shared_ptr<CmdBase> GetCommand(const std::string& name) = 0;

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
