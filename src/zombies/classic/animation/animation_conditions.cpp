#include "zombies/classic/animation/animation_conditions.h"

#include <algorithm>
#include <optional>

#include "config/tables/enemies/animation_tables.h"
#include "engine/core/error.h"
#include "engine/core/log.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "zombies/classic/animation/animation_loader.h"

namespace Orvale {

namespace {

template <class T>
T Declared(const AnimationVars::ByName<T>& variables, std::string_view name) {
    const auto found = variables.find(name);
    if (found == variables.end()) throw engine::Error(engine::Format("there is no variable \"{0}\"", name));
    return found->second;
}

template <class T>
bool Compare(std::string_view op, T left, T right) {
    if (op == "==" || op == "=") return left == right;
    if (op == "!=") return left != right;
    // Tests for less or greater can't be written, because "<" and ">" separate the pieces of a test.
    throw engine::Error("Invalid supported type !!!");
}

template <class T>
T Parsed(const std::optional<T>& value, const std::string& text) {
    if (!value) throw engine::Error(engine::Format("\"{0}\" is not a value of that type", text));
    return *value;
}

// "int<JumpType>==<1>" has the pieces "int", "JumpType", "==" and "1".
std::vector<std::string> PiecesOf(std::string test) {
    std::ranges::replace(test, '>', '<');
    std::vector<std::string> pieces;
    for (const auto& piece : engine::Split(test, "<", engine::EmptyParts::Drop)) pieces.emplace_back(piece);
    return pieces;
}

}  // namespace

bool AnimationVars::GetBool(std::string_view name) const { return Declared(boolVar, name); }
int AnimationVars::GetInteger(std::string_view name) const { return Declared(intVar, name); }
float AnimationVars::GetFloat(std::string_view name) const { return Declared(floatVar, name); }

AnimationConditions::AnimationConditions(const AnimationSet& owner, const TransitionDataRecord& transData,
                                         const std::string& place) {
    for (const auto& item : engine::Split(transData.condition, ",", engine::EmptyParts::Drop)) {
        const std::string test(item);
        const std::vector<std::string> pieces = PiecesOf(test);
        const auto complain = [&](std::string_view how) {
            engine::log::Error(engine::Format("--> animation: {0}: \"{1}\" {2}", place, test, how));
        };

        if (test.find("ExitTime") != std::string::npos) {
            if (pieces.size() != 2) {
                complain("is left out: write ExitTime<STATE>");
                continue;
            }
            const int state = Parsed(engine::ParseInt(pieces[1]), pieces[1]);
            // The next clip begins to fade in before the old one has ended. The fade and the old clip end
            // together.
            animConditions.push_back(ExitTime{state, owner.GetStateTime(state) - transData.fadeLength});
            hasExitConditions = true;
            continue;
        }

        if (pieces.size() != 4) throw engine::Error("Format exception. Wrong condition !!!");
        const std::string &type = pieces[0], &text = pieces[3];
        Comparison comparison{pieces[1], pieces[2], {}};
        if (type == "bool") {
            comparison.value = Parsed(engine::ParseBool(text), text);
        } else if (type == "int") {
            comparison.value = static_cast<int>(Parsed(engine::ParseInt(text), text));
        } else if (type == "float") {
            comparison.value = static_cast<float>(Parsed(engine::ParseReal(text), text));
        } else {
            complain("is left out: the types are bool, int and float");
            continue;
        }
        // PiecesOf has cut ">=" and "<=" down to "=".
        if (test.find(">>=") != std::string::npos || test.find("><=") != std::string::npos)
            complain("tests for equality");
        animConditions.push_back(std::move(comparison));
    }
}

bool AnimationConditions::isEligible(const AnimationVars& animVar) const {
    return std::ranges::all_of(animConditions, [&](const auto& condition) {
        return std::visit([&](const auto& test) { return Holds(test, animVar); }, condition);
    });
}

bool AnimationConditions::Holds(const Comparison& test, const AnimationVars& vars) {
    if (const int* value = std::get_if<int>(&test.value))
        return Compare(test.operation, vars.GetInteger(test.varName), *value);
    if (const bool* value = std::get_if<bool>(&test.value))
        return Compare(test.operation, vars.GetBool(test.varName), *value);
    return Compare(test.operation, vars.GetFloat(test.varName), std::get<float>(test.value));
}

bool AnimationConditions::Holds(const ExitTime& test, const AnimationVars& vars) {
    return vars.curStateID == test.stateID && vars.curDeltaTime >= test.exitTime;
}

}  // namespace Orvale
