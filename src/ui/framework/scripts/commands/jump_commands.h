#pragma once

#include "ui/framework/scripts/cmd_base.h"

namespace PimLibs::UI::Action {

// Goto|address. An address is the number of a line of the script, from 0 on.
class CmdGoto : public CmdBase {
public:
    bool Execute() override;
};

// Call|address. Runs the block that begins in this line. The block has its own variables.
class CmdCall : public CmdBase {
public:
    bool Execute() override;

protected:
    void InitCall(const std::string& kind, int address);  // `kind` is for the name in error messages
    // Executes one step of the block. Returns true if the block had ended before this call, or if the step
    // raises an error.
    bool CallProcedure();

    std::unique_ptr<Procedure> procedure;  // runs the block; null before InitCall
};

}  // namespace PimLibs::UI::Action
