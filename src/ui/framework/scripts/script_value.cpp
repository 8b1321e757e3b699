/*
 * Converts script values to text and back, with a default in place of an error where a conversion
 * fails.
 */
#include "ui/framework/scripts/script_value.h"

#include "engine/text/format.h"
#include "engine/text/text.h"

namespace PimLibs::UI::Action {

std::string TextOfValue(const ScriptValue& value) {
    // The pointer form of any_cast gives null for another type instead of throwing, so each test
    // falls through to the next.
    if (const int* number = std::any_cast<int>(&value)) return std::to_string(*number);
    if (const bool* truth = std::any_cast<bool>(&value)) return *truth ? "True" : "False";
    const std::string* text = std::any_cast<std::string>(&value);
    return text ? *text : "";
}

int NumberOfText(std::string_view text) { return engine::ParseInt<int>(engine::Trim(text)).value_or(0); }

ScriptValue CastText(const std::string& text, std::string_view type) {
    if (type == "Number") return NumberOfText(text);
    if (type == "Boolean") return engine::ParseBool(engine::Trim(text)).value_or(false);
    return text;
}

}  // namespace PimLibs::UI::Action
