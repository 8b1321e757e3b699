#include "ui/framework/scripts/commands/value_commands.h"

#include <compare>
#include <cstdint>
#include <optional>

#include "engine/core/log.h"
#include "engine/text/text.h"
#include "ui/framework/scripts/action.h"

namespace PimLibs::UI::Action {

namespace {

bool IsComparable(const ScriptValue& value) {
    return value.type() == typeid(int) || value.type() == typeid(bool) || value.type() == typeid(std::string);
}

// Compares two values of the same type. Texts are first compared without regard to capital letters. If they
// are equal then, small letters come before capitals; `second` and `first` are exchanged below for this.
std::strong_ordering OrderOf(const ScriptValue& a, const ScriptValue& b) {
    if (a.type() == typeid(int)) return std::any_cast<int>(a) <=> std::any_cast<int>(b);
    if (a.type() == typeid(bool)) return std::any_cast<bool>(a) <=> std::any_cast<bool>(b);
    const std::string first = TextOfValue(a), second = TextOfValue(b);
    return std::pair(engine::ToLower(first), second) <=> std::pair(engine::ToLower(second), first);
}

}  // namespace

bool CmdCompare::Execute() {
    const ScriptValue a = proc->GetVariable("A"), b = proc->GetVariable("B");
    if (!IsComparable(a) || !IsComparable(b)) return Return(false);
    if (a.type() != b.type()) {
        engine::log::Warning("Compare Error: A and B are of different kinds");
        return Return(false);
    }
    const std::strong_ordering order = OrderOf(a, b);
    const std::map<std::string_view, bool> answers = {
        {"AEqualB", std::is_eq(order)},   {"ANotEqualB", std::is_neq(order)},
        {"ALessB", std::is_lt(order)},    {"ALessEqualB", std::is_lteq(order)},
        {"AGreaterB", std::is_gt(order)}, {"AGreaterEqualB", std::is_gteq(order)}};
    return Return(answers.at(GetCommandName()));
}

// The result is 0 if a variable is missing or the script divides by 0.
bool CmdOperator::Execute() {
    const ScriptValue first = proc->GetVariable("A"), second = proc->GetVariable("B");
    const bool hasBoth = first.has_value() && second.has_value();
    // 64 bits, so that no operation overflows. The cast below keeps the lower 32 bits of the result.
    const std::int64_t a = NumberOfText(TextOfValue(first)), b = NumberOfText(TextOfValue(second));
    const std::map<std::string_view, std::int64_t> results = {
        {"Add", a + b}, {"Mul", a * b}, {"Sub", a - b}, {"Div", b ? a / b : 0}};
    const int number = hasBoth ? static_cast<int>(results.at(GetCommandName())) : 0;
    return Return(CastText(std::to_string(number), Input("castType")));
}

std::string_view CmdReturn::KindOfLiteral(std::string_view name) {
    for (const std::string_view kind : {"String", "Number", "Boolean"})
        if (engine::ToLower(name).starts_with("(" + engine::ToLower(kind) + ")")) return kind;
    return {};
}

// The command's name is the whole literal, such as "(Number)7".
bool CmdReturn::Execute() {
    const std::string_view kind = KindOfLiteral(GetCommandName());
    const std::size_t prefixLength = kind.size() + 2;  // with the two parentheses
    // A ";" in the script is no part of the text. Texts write "$Semicolon" for it (Action::DecodeString).
    const std::string literal = engine::Replace(GetCommandName().substr(prefixLength), ";", "");
    proc->SetReturnObject(CastText(Action::DecodeString(literal), kind));
    return true;
}

}  // namespace PimLibs::UI::Action
