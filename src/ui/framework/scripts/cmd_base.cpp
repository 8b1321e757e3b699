#include "ui/framework/scripts/cmd_base.h"

#include "engine/core/error.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "ui/framework/scripts/action.h"

namespace PimLibs::UI::Action {

const std::string& CmdBase::Input(const std::string& parameter) const {
    const auto found = input.find(parameter);
    if (found == input.end()) throw engine::Error("it lacks the parameter " + parameter);
    return found->second;
}

std::string CmdBase::Decoded(const std::string& parameter) const {
    return Action::DecodeString(Input(parameter));
}

int CmdBase::Address(const std::string& parameter) const {
    const auto address = engine::ParseInt<int>(Input(parameter));
    if (!address) throw engine::Error(parameter + " is not an address");
    return *address;
}

// Returns true, which tells the script that the command is done. So Execute can end with this call.
bool ValueCommand::Return(ScriptValue value) {
    result = std::move(value);
    proc->SetReturnObject(result);
    return true;
}

}  // namespace PimLibs::UI::Action
