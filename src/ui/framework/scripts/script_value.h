#pragma once

#include <any>
#include <string>
#include <string_view>

namespace PimLibs::UI::Action {

using ScriptValue = std::any;  // empty, an int, a bool or a std::string; from a session also anything else

std::string TextOfValue(const ScriptValue& value);                     // empty for what scripts don't know
int NumberOfText(std::string_view text);                               // 0 for what is none
ScriptValue CastText(const std::string& text, std::string_view type);  // "Number", "Boolean", else a text

}  // namespace PimLibs::UI::Action
