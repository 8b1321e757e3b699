#include "engine/animation/state_graph.h"

#include <algorithm>
#include <map>

#include "engine/animation/state_behaviour.h"
#include "engine/core/describe.h"
#include "engine/text/format.h"
#include "engine/text/text.h"

namespace engine {

namespace {

// ---- The file as it is written (docs/animation.md describes the fields). Layers and states stay a Value,
// because a std::map would sort them by name.

struct ParametersInFile {
    DESCRIBED_RECORD()
    std::map<std::string, float> floats;
    std::map<std::string, int> ints;
    std::map<std::string, bool> bools;
    std::vector<std::string> triggers;
};
struct MotionInFile {
    DESCRIBED_RECORD()
    float at = 0;
    std::string clip;
};
struct StateInFile {
    DESCRIBED_RECORD()
    std::string clip, tag;
    std::string blend;
    std::vector<MotionInFile> clips;
    float speed = 1;
    std::string speedBy, paceBy;
    Value behaviours = Value::Members{};
};
struct TransitionInFile {
    DESCRIBED_RECORD()
    std::vector<std::string> from;  // empty: the transition leads out of every state
    std::string to;
    std::string when;  // conditions, such as "IsDead and Speed > 0.5"; empty: always
    float at = -1;     // below 0: at any progress
    float fade = 0;
};
struct LayerInFile {
    DESCRIBED_RECORD()
    float weight = 1;
    std::vector<std::string> bones;
    Value states;
    std::vector<TransitionInFile> transitions;
};

DESCRIBE(ParametersInFile, floats, ints, bools, triggers)
DESCRIBE(MotionInFile, at, clip)
DESCRIBE(StateInFile, clip, tag, blend, clips, speed, speedBy, paceBy, behaviours)
DESCRIBE(TransitionInFile, from, to, when, at, fade)
DESCRIBE(LayerInFile, weight, bones, states, transitions)

// ---- Names become numbers

template <class List, class Name, class Projection>
int IndexOf(const List& list, const Name& name, Projection projection) {
    const auto found = std::ranges::find(list, name, projection);
    return found == list.end() ? -1 : static_cast<int>(found - list.begin());
}

class GraphReader {
public:
    StateGraph graph;

    void ReadParameters(const Value& data) {
        ParametersInFile file;
        ReadFields(&file, ParametersInFile::DescribedType(), data);
        for (const auto& [name, value] : file.floats) AddParameter(name, ParameterKind::Float, value);
        for (const auto& [name, value] : file.ints) AddParameter(name, ParameterKind::Int, value);
        for (const auto& [name, value] : file.bools) AddParameter(name, ParameterKind::Bool, value);
        for (const std::string& name : file.triggers)
            AddParameter(name, ParameterKind::Trigger, /*initial=*/0);
    }

    void ReadLayer(const std::string& name, const Value& data) {
        LayerInFile file;
        ReadFields(&file, LayerInFile::DescribedType(), data);
        StateGraph::Layer layer{name, file.weight, file.bones, /*states=*/{}};
        for (const auto& [state, value] : file.states.AsObject())
            Named("state " + state,
                  [&, &state = state, &value = value] { layer.states.push_back(ReadState(state, value)); });
        if (layer.states.empty()) throw Error("a layer needs a state");
        for (const TransitionInFile& transition : file.transitions)
            Named("transition to " + transition.to, [&] { AddTransition(layer, transition); });
        graph.layers.push_back(std::move(layer));
    }

    // Runs the action. If it raises an error, the message gets the name `what` in front.
    template <class Action>
    static void Named(const std::string& what, Action&& action) {
        try {
            action();
        } catch (const Error& error) {
            throw Error(what + ": " + error.what());
        }
    }

private:
    void AddParameter(const std::string& name, ParameterKind kind, double initial) {
        if (graph.FindParameter(name) >= 0) throw Error("there are two parameters \"" + name + "\"");
        graph.parameters.push_back({name, /*hash=*/name, kind, initial});
    }

    int ParameterNamed(const std::string& name) const {
        const int index = graph.FindParameter(name);
        if (index < 0) throw Error("there is no parameter \"" + name + "\"");
        return index;
    }

    // The clip's index in the graph. Unlike a parameter, a clip that is not there yet is added.
    int ClipNamed(const std::string& name) {
        const int existing = IndexOf(graph.clips, name, std::identity());
        if (existing >= 0) return existing;
        graph.clips.push_back(name);
        return static_cast<int>(graph.clips.size()) - 1;
    }

    StateGraph::State ReadState(const std::string& name, const Value& data) {
        StateInFile file;
        ReadFields(&file, StateInFile::DescribedType(), data);
        StateGraph::State state{.name = name, .hash = name, .speed = file.speed};
        if (!file.tag.empty()) state.tag = file.tag;
        if (!file.blend.empty()) state.blendBy = ParameterNamed(file.blend);
        if (!file.speedBy.empty()) state.speedBy = ParameterNamed(file.speedBy);
        if (!file.paceBy.empty()) state.paceBy = ParameterNamed(file.paceBy);
        if (!file.clip.empty()) state.motions.push_back({ClipNamed(file.clip), /*at=*/0});
        for (const MotionInFile& motion : file.clips)
            state.motions.push_back({ClipNamed(motion.clip), motion.at});
        std::ranges::stable_sort(state.motions, {}, &StateGraph::Motion::at);
        if (state.motions.size() > 1 && state.blendBy < 0)
            throw Error("several clips need a parameter to \"blend\" by");
        for (const auto& [type, fields] : file.behaviours.AsObject()) {
            const TypeInfo& info = TypeInfo::Named(type);
            if (!info.IsA(StateBehaviour::DescribedType()) || !info.create)
                throw Error(type + " is not a state behaviour");
            state.behaviours.push_back({&info, fields});
        }
        return state;
    }

    void AddTransition(StateGraph::Layer& layer, const TransitionInFile& file) const {
        const auto stateNamed = [&](const std::string& name) {
            const int index = IndexOf(layer.states, name, &StateGraph::State::name);
            if (index < 0) throw Error("there is no state \"" + name + "\"");
            return index;
        };
        StateGraph::Transition transition{stateNamed(file.to), file.from.empty(), /*conditions=*/{}, file.at,
                                          file.fade};
        for (const std::string& text : Split(file.when, " and ", EmptyParts::Drop))
            transition.conditions.push_back(ReadCondition(text));
        for (const std::string& name : file.from)
            layer.states[static_cast<std::size_t>(stateNamed(name))].transitions.push_back(transition);
        if (transition.fromAny)
            for (StateGraph::State& state : layer.states) state.transitions.push_back(transition);
    }

    // Examples: "IsDead", "!IsDead", "Speed > 0.5", "AttackType == 2".
    StateGraph::Condition ReadCondition(std::string_view text) const {
        const std::vector<std::string> words = Split(text, " ", EmptyParts::Drop);
        if (words.size() == 1) {
            const bool isNegated = words[0].starts_with('!');
            const std::string name = isNegated ? words[0].substr(1) : words[0];
            // "IsDead" means "IsDead != 0", and "!IsDead" means "IsDead == 0".
            return {ParameterNamed(name), isNegated ? StateGraph::Test::Is : StateGraph::Test::IsNot, 0};
        }
        static const std::map<std::string, StateGraph::Test> tests{{"==", StateGraph::Test::Is},
                                                                   {"!=", StateGraph::Test::IsNot},
                                                                   {">", StateGraph::Test::Above},
                                                                   {"<", StateGraph::Test::Below}};
        const auto value = words.size() == 3 ? ParseReal<double>(words[2]) : std::nullopt;
        if (!value || !tests.contains(words[1]))
            throw Error("\"" + std::string(text) + "\" is not a condition");
        return {ParameterNamed(words[0]), tests.at(words[1]), *value};
    }
};

}  // namespace

StateGraph StateGraph::Read(const Value& parameters, const Value& layers) {
    GraphReader reader;
    reader.ReadParameters(parameters);
    for (const auto& [name, layer] : layers.AsObject())
        GraphReader::Named("layer " + name,
                           [&, &name = name, &layer = layer] { reader.ReadLayer(name, layer); });
    return std::move(reader.graph);
}

int StateGraph::FindParameter(NameHash name) const { return IndexOf(parameters, name, &Parameter::hash); }

std::pair<int, int> StateGraph::FindState(NameHash name, int layer) const {
    for (int i = 0; i < static_cast<int>(layers.size()); ++i) {
        if (layer >= 0 && i != layer) continue;
        const int state = IndexOf(layers[static_cast<std::size_t>(i)].states, name, &State::hash);
        if (state >= 0) return {i, state};
    }
    return {-1, -1};
}

}  // namespace engine
