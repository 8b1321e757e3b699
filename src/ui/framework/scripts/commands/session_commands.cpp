#include "ui/framework/scripts/commands/session_commands.h"

#include "core/is_one_of.h"
#include "engine/core/log.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/user_context.h"

namespace PimLibs::UI::Action {

// Unlike the other session commands, ReadSession takes the name as it is, without Decoded. So it finds no
// value whose name contains a sign of the language, such as ";".
bool CmdReadSession::Execute() {
    const std::string& name = Input("sessionName");
    if (name.empty()) return true;
    return Return(CastText(TextOfValue(UISystem::GetSession().GetSession(name)), Input("castType")));
}

bool CmdWriteSession::Execute() {
    const std::string name = Decoded("sessionName"), value = Decoded("sessionValue"),
                      type = Input("valueType");
    if (!name.empty() && !value.empty() && !type.empty())
        UISystem::GetSession().SetSession(name, CastText(value, type));
    return true;
}

bool CmdWriteSessionValue::Execute() {
    if (const ScriptValue value = proc->GetVariable(Decoded("sessionValue")); value.has_value())
        UISystem::GetSession().SetSession(Decoded("sessionName"), value);
    return true;
}

bool CmdHaveSession::Execute() { return Return(UISystem::GetSession().HaveSession(Decoded("sessionName"))); }

bool CmdClearSession::Execute() {
    UISystem::GetSession().ClearSession(Decoded("sessionName"));
    return true;
}

bool CmdReadUserContext::Execute() {
    const std::string &name = Input("contextName"), &type = Input("castType");
    if (name.empty()) return true;
    const auto text = UserContext::Instance().Text(name);
    // A missing property reads as 0 or false if the script asks for a number or a bool, and as nothing if it
    // asks for a text.
    const bool hasValue = text || type == "Number" || type == "Boolean";
    return Return(hasValue ? CastText(text.value_or(""), type) : ScriptValue());
}

bool CmdSaveTutorial::Execute() {
    const std::string key = Decoded("Key"), step = Decoded("Step");
    ContextProperty<std::vector<std::string>> property(key);
    std::vector<std::string> steps = property.Value();
    if (Orvale::IsOneOf(step, steps)) return true;
    steps.push_back(step);
    property.SetValue(std::move(steps));
    engine::log::Info(key + " [ " + step + " ] ");
    return true;
}

}  // namespace PimLibs::UI::Action
