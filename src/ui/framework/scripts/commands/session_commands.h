#pragma once

#include "ui/framework/scripts/cmd_base.h"

// Commands that read and write values outside of the script: in the Session, through which scripts and C++
// code pass values to each other, and in the UserContext, which holds the framework's shared properties.
//
// `castType` and `valueType` are "Number", "Boolean" or "String".
namespace PimLibs::UI::Action {

// ReadSession|sessionName;castType. A value that is missing reads as an empty text, 0 or false.
class CmdReadSession : public ValueCommand {
public:
    bool Execute() override;
};

// WriteSession|sessionName;sessionValue;valueType. Does nothing if one of the three is empty.
class CmdWriteSession : public CmdBase {
public:
    bool Execute() override;
};

// WriteSessionValue|sessionName;sessionValue. Writes the value of a variable, whose name is `sessionValue`.
class CmdWriteSessionValue : public CmdBase {
public:
    bool Execute() override;
};

// HaveSession|sessionName. The result is whether there is such a value.
class CmdHaveSession : public ValueCommand {
public:
    bool Execute() override;
};

// ClearSession|sessionName. Removes this value.
class CmdClearSession : public CmdBase {
public:
    bool Execute() override;
};

// ReadUserContext|contextName;castType. The result is the value of the property with this name.
class CmdReadUserContext : public ValueCommand {
public:
    bool Execute() override;
};

// SaveTutorial|Key;Step. Notes that the player has finished this step of a tutorial: adds it to the list of
// texts that the UserContext has under `Key`, unless the list contains it.
class CmdSaveTutorial : public CmdBase {
public:
    bool Execute() override;
};

}  // namespace PimLibs::UI::Action
