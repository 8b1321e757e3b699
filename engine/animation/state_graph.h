#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/animation/parameter.h"
#include "engine/core/type_info.h"

namespace engine {

// What stands in a controller's file, checked and with numbers in place of names: parameters, and layers of
// states with the transitions between them.
struct StateGraph {
    enum class Test { Is, IsNot, Above, Below };
    struct Condition {
        int parameter;
        Test test;
        double value;
    };
    struct Transition {
        int to;
        bool fromAny;
        std::vector<Condition> conditions;
        float at;    // the progress that the state must have reached; below 0 for none
        float fade;  // seconds
    };

    struct Motion {
        int clip;
        float at;  // the value of the state's parameter at which this clip plays alone
    };
    struct Behaviour {
        const TypeInfo* type;
        Value fields;
    };
    struct State {
        std::string name;
        NameHash hash, tag;
        std::vector<Motion> motions;  // none, one, or several to blend
        int blendBy = -1;
        float speed = 1;
        int speedBy = -1;
        int paceBy = -1;  // metres a second: the clip plays so that its travel keeps up
        std::vector<Behaviour> behaviours;
        std::vector<Transition> transitions;  // the ways out, the first that can be taken wins
    };
    struct Layer {
        std::string name;
        float weight;
        std::vector<std::string> bones;  // it moves these and all below them; none for the whole figure
        std::vector<State> states;       // it starts in the first
    };

    // Raises an error that names what is wrong.
    static StateGraph Read(const Value& parameters, const Value& layers);

    int FindParameter(NameHash name) const;  // -1 for none
    // Its layer and its place there: of the first with that name, in one layer or, with -1, in all.
    std::pair<int, int> FindState(NameHash name, int layer = -1) const;

    std::vector<Parameter> parameters;
    std::vector<Layer> layers;
    std::vector<std::string> clips;  // by the names that the states use
};

}  // namespace engine
