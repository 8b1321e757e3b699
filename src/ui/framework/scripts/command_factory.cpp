/*
 * Maps the names that script lines use to functions that create the command objects. The
 * constructor fills the table, and GetCommand searches it, calling the function it finds for a
 * fresh object. A name that is not in the table can still be a literal, which yields a CmdReturn.
 */
#include "ui/framework/scripts/command_factory.h"

#include "ui/framework/scripts/commands/dialog_commands.h"
#include "ui/framework/scripts/commands/event_commands.h"
#include "ui/framework/scripts/commands/jump_commands.h"
#include "ui/framework/scripts/commands/session_commands.h"
#include "ui/framework/scripts/commands/value_commands.h"
#include "ui/framework/scripts/commands/view_commands.h"

namespace PimLibs::UI::Action {

namespace {

template <class Command>
std::shared_ptr<CmdBase> MakeCommand() {
    // CmdQuestion calls weak_from_this, which yields a usable pointer only if a shared_ptr owns
    // the object.
    return std::make_shared<Command>();
}

}  // namespace

CommandFactory::CommandFactory()
    : codeToCommand{{"Goto", MakeCommand<CmdGoto>},
                    {"Call", MakeCommand<CmdCall>},
                    {"ViewAction", MakeCommand<CmdView>},
                    {"BindData", MakeCommand<CmdBindDataContext>},
                    {"QuestionAction", MakeCommand<CmdQuestion>},
                    {"MessageAction", MakeCommand<CmdMessage>},
                    {"PostEvent", MakeCommand<CmdPostEvent>},
                    {"WaitEvent", MakeCommand<CmdWaitEvent>},
                    {"ReadSession", MakeCommand<CmdReadSession>},
                    {"WriteSession", MakeCommand<CmdWriteSession>},
                    {"WriteSessionValue", MakeCommand<CmdWriteSessionValue>},
                    {"HaveSession", MakeCommand<CmdHaveSession>},
                    {"ClearSession", MakeCommand<CmdClearSession>},
                    {"ReadUserContext", MakeCommand<CmdReadUserContext>},
                    {"SaveTutorial", MakeCommand<CmdSaveTutorial>}} {
    // The following commands look at their own name to find out what to calculate.
    for (const char* name : {"AEqualB", "ANotEqualB", "ALessB", "ALessEqualB", "AGreaterB", "AGreaterEqualB"})
        AddCommand(name, MakeCommand<CmdCompare>);
    // CmdCompare and CmdOperator look up their name in a table of results with at(), which throws
    // for an unknown name. So a name added here needs an entry there, too.
    for (const char* name : {"Add", "Mul", "Sub", "Div"}) AddCommand(name, MakeCommand<CmdOperator>);
}

// A literal such as "(Number)7" is a command, too. The whole literal is its name.
std::shared_ptr<CmdBase> CommandFactory::GetCommand(const std::string& name) {
    if (const auto found = codeToCommand.find(name); found != codeToCommand.end()) return found->second();
    // "(Number)7" gives the kind "Number" and so a CmdReturn; "Foo" gives an empty kind and so
    // null.
    return CmdReturn::KindOfLiteral(name).empty() ? nullptr : MakeCommand<CmdReturn>();
}

}  // namespace PimLibs::UI::Action
