#pragma once

#include <map>
#include <string>
#include <variant>
#include <vector>

namespace Orvale {

// The variables that transitions test, and where one enemy stands in its set.
struct AnimationVars {
    template <class T>
    using ByName = std::map<std::string, T, std::less<>>;

    // A name that is not declared raises an error.
    bool GetBool(std::string_view name) const;
    int GetInteger(std::string_view name) const;
    float GetFloat(std::string_view name) const;

    ByName<bool> boolVar;
    ByName<int> intVar;
    ByName<float> floatVar;
    int prevStateID = -1, curStateID = -1;
    float curStateTime = 0;  // the length of the state's clip
    float curDeltaTime = 0;  // of which so much is played
};

class AnimationSet;
struct TransitionDataRecord;

// When a transition may fire. All its tests must hold: "int<CurrentStatus>==<3>,ExitTime<4>".
class AnimationConditions {
public:
    // A malformed test raises an error. One that can be read, but not as it was meant, is logged with
    // `place`.
    AnimationConditions(const AnimationSet& owner, const TransitionDataRecord& transData,
                        const std::string& place);

    bool isEligible(const AnimationVars& animVar) const;
    int count() const { return static_cast<int>(animConditions.size()); }

    bool hasExitConditions = false;

private:
    struct Comparison {
        std::string varName, operation;
        std::variant<bool, int, float> value;
    };
    struct ExitTime {
        int stateID;
        float exitTime;
    };
    static bool Holds(const Comparison& test, const AnimationVars& vars);
    static bool Holds(const ExitTime& test, const AnimationVars& vars);

    std::vector<std::variant<Comparison, ExitTime>> animConditions;
};

}  // namespace Orvale
