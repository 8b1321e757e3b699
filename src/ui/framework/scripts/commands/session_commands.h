#pragma once

#include "ui/framework/scripts/cmd_base.h"

namespace PimLibs::UI::Action {

// ReadSession|sessionName;castType. What the session lacks reads as an empty text.
class CmdReadSession : public ValueCommand {
public:
    bool Execute() override;
};

// WriteSession|sessionName;sessionValue;valueType
class CmdWriteSession : public CmdBase {
public:
    bool Execute() override;
};

// WriteSessionValue|sessionName;sessionValue: that names a variable.
class CmdWriteSessionValue : public CmdBase {
public:
    bool Execute() override;
};

// HaveSession|sessionName
class CmdHaveSession : public ValueCommand {
public:
    bool Execute() override;
};

// ClearSession|sessionName
class CmdClearSession : public CmdBase {
public:
    bool Execute() override;
};

// ReadUserContext|contextName;castType
class CmdReadUserContext : public ValueCommand {
public:
    bool Execute() override;
};

// SaveTutorial|Key;Step: adds the step to a list in the user's context, once.
class CmdSaveTutorial : public CmdBase {
public:
    bool Execute() override;
};

}  // namespace PimLibs::UI::Action
