#pragma once

#include "ui/framework/scripts/cmd_base.h"

namespace PimLibs::UI::Action {

// Goto|address
class CmdGoto : public CmdBase {
public:
    bool Execute() override;
};

// Call|address: runs the block there, with variables of its own.
class CmdCall : public CmdBase {
public:
    bool Execute() override;

protected:
    void InitCall(const std::string& kind, int address);
    bool CallProcedure();  // one step. True in the step after its last, or with its error

    std::unique_ptr<Procedure> procedure;
};

}  // namespace PimLibs::UI::Action
