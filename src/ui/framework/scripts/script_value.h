#pragma once

#include <any>
#include <string>
#include <string_view>

namespace PimLibs::UI::Action {

// A value in a script: an int, a bool, a std::string, or nothing. Values that C++ code has stored in the
// Session can have other types, too. Scripts can only pass them on.
using ScriptValue = std::any;

std::string TextOfValue(const ScriptValue& value);  // empty for types that scripts don't know
int NumberOfText(std::string_view text);            // 0 if the text is no number
// An int if `type` is "Number", a bool if it is "Boolean", and otherwise the text itself.
ScriptValue CastText(const std::string& text, std::string_view type);

}  // namespace PimLibs::UI::Action
