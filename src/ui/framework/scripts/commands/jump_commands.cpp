/*
 * Moves a script to another line, or runs a block as a procedure of its own, one step per Execute,
 * until it finishes or fails.
 */
#include "ui/framework/scripts/commands/jump_commands.h"

#include "engine/text/format.h"

namespace PimLibs::UI::Action {

bool CmdGoto::Execute() {
    proc->Goto(Address("address"));
    return true;
}

bool CmdCall::Execute() {
    if (procedure) return CallProcedure();
    InitCall("Call", Address("address"));
    // The block has not run yet; the next Execute finds `procedure` set and takes its first step.
    return false;
}

// Prepares the block at this address. CallProcedure then runs it.
void CmdCall::InitCall(const std::string& kind, int address) {
    procedure = proc->CreateProcedure(engine::Format("{0} {1}", kind, address), address);
}

bool CmdCall::CallProcedure() {
    if (procedure->IsFinished()) return true;
    procedure->UpdateProcedure();
    isError = procedure->IsError();
    return isError;
}

}  // namespace PimLibs::UI::Action
