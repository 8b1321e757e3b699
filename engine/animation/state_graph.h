#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/animation/parameter.h"
#include "engine/core/type_info.h"

namespace engine {

// The contents of a controller's file after they were checked: parameters, and layers of states with the
// transitions between them. Parameters, clips and states are called by their indices in the lists here, no
// longer by their names.
struct StateGraph {
    enum class Test { Is, IsNot, Above, Below };
    struct Condition {
        int parameter;
        Test test;
        double value;  // for a bool or a trigger: 0 or 1
    };
    struct Transition {
        int to;        // a state of the same layer
        bool fromAny;  // whether it leads out of every state of the layer
        std::vector<Condition> conditions;
        float at;    // the progress that the state must have reached; below 0 if that doesn't matter
        float fade;  // seconds
    };

    struct Motion {
        int clip;
        float at;  // the value of the parameter `blendBy` at which this clip plays alone
    };
    struct Behaviour {  // a StateBehaviour to make, and the data for its fields
        const TypeInfo* type;
        Value fields;
    };
    struct State {
        std::string name;
        NameHash hash, tag;           // several states can share a tag, for which code can ask
        std::vector<Motion> motions;  // none, one, or several to blend; sorted by `at`
        int blendBy = -1;             // the parameter that decides which of `motions` play; -1 for none
        float speed = 1;
        int speedBy = -1;  // a parameter that multiplies the speed; -1 for none
        // A parameter with the figure's speed in metres a second. The clip then plays as fast as the figure
        // moves. -1 for none.
        int paceBy = -1;
        std::vector<Behaviour> behaviours;
        std::vector<Transition> transitions;  // the ways out of the state; the first possible one wins
    };
    struct Layer {
        std::string name;
        float weight;  // how far the layer covers the layers below it, from 0 to 1
        // The layer moves only these bones and the bones below them. Empty for all bones.
        std::vector<std::string> bones;
        std::vector<State> states;  // the layer starts in the first state
    };

    // Reads the contents of a controller's file. If they are wrong, the error says where.
    static StateGraph Read(const Value& parameters, const Value& layers);

    int FindParameter(NameHash name) const;  // -1 for none
    // The indices of a layer and of the state in it, or -1 for both if there is no such state. If
    // `layer` is -1, all layers are searched, and the first one that has the state counts.
    std::pair<int, int> FindState(NameHash name, int layer = -1) const;

    std::vector<Parameter> parameters;
    std::vector<Layer> layers;
    std::vector<std::string> clips;  // the names by which the states call their clips
};

}  // namespace engine
