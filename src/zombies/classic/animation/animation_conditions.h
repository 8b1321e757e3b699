#pragma once

#include <map>
#include <string>
#include <variant>
#include <vector>

namespace Orvale {

// What the animation tables need to know of one enemy: the variables that transitions test, and the state
// that he is in. The variables and their types are declared in assets/Config/Animation/Variables.txt.
struct AnimationVars {
    template <class T>
    using ByName = std::map<std::string, T, std::less<>>;

    // These raise an error if the name is not declared.
    bool GetBool(std::string_view name) const;
    int GetInteger(std::string_view name) const;
    float GetFloat(std::string_view name) const;

    ByName<bool> boolVar;
    ByName<int> intVar;
    ByName<float> floatVar;
    int prevStateID = -1, curStateID = -1;  // -1: there is no such state
    float curStateTime = 0;                 // the length of the current state's clip in seconds
    float curDeltaTime = 0;                 // how many seconds of this clip have played
};

class AnimationSet;
struct TransitionDataRecord;

// The tests of a transition, which leads to its next state only when all of them hold. For example,
// "int<CurrentStatus>==<3>,ExitTime<4>" holds if CurrentStatus is 3 and the clip of state 4 has ended.
class AnimationConditions {
public:
    // A malformed test raises an error. If a test can be read, but probably means something else than its
    // author wanted, an error with `place`, the line in the table, is logged.
    AnimationConditions(const AnimationSet& owner, const TransitionDataRecord& transData,
                        const std::string& place);

    bool isEligible(const AnimationVars& animVar) const;
    int count() const { return static_cast<int>(animConditions.size()); }

    bool hasExitConditions = false;  // at least one test is an ExitTime

private:
    struct Comparison {
        std::string varName, operation;  // the operation is "==", "=" (which means the same) or "!="
        std::variant<bool, int, float> value;
    };
    struct ExitTime {
        int stateID;
        float exitTime;  // how many seconds of the state's clip must have played
    };
    static bool Holds(const Comparison& test, const AnimationVars& vars);
    static bool Holds(const ExitTime& test, const AnimationVars& vars);

    std::vector<std::variant<Comparison, ExitTime>> animConditions;
};

}  // namespace Orvale
