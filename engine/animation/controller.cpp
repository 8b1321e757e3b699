#include "engine/animation/controller.h"

#include <algorithm>
#include <map>

#include "engine/core/there_are.h"
#include "engine/data/resources.h"

namespace engine {

namespace {

struct ControllerFile {
    DESCRIBED_RECORD()
    std::string base, like;
    std::map<std::string, std::string> clips;  // those of the base to replace, and by what
    Value parameters = Value::Members{}, layers = Value::Members{};
};

DESCRIBE(ControllerFile, base, like, clips, parameters, layers)

// Its own states replace those of their names, and its own transitions come first.
void ExtendLayer(Value& layer, const Value& own) {
    for (const auto& [key, value] : own.AsObject()) {
        if (key == "states") {
            for (const auto& [name, state] : value.AsObject()) layer[key][name] = state;
        } else if (key == "transitions" && layer.Find(key)) {
            Value::List& all = layer[key].AsList();
            all.insert(all.begin(), value.AsList().begin(), value.AsList().end());
        } else {
            layer[key] = value;
        }
    }
}

// What a file says, together with all that the one it is like says.
void Complete(ControllerFile& file, int depth = 0) {
    if (file.like.empty()) return;
    if (depth > 8) throw Error("the controller \"" + file.like + "\" names itself in \"like\"");
    const auto text = Resources::Text(file.like);
    if (!text) throw Error("there is no controller \"" + file.like + "\"");
    ControllerFile model;
    FromJson(model, *text);
    Complete(model, depth + 1);
    for (const auto& [kind, own] : file.parameters.AsObject()) {
        if (own.IsList())
            for (const Value& trigger : own.AsList()) model.parameters[kind].Add(trigger);
        else
            for (const auto& [name, initial] : own.AsObject()) model.parameters[kind][name] = initial;
    }
    for (const auto& [name, own] : file.layers.AsObject()) ExtendLayer(model.layers[name], own);
    file.parameters = std::move(model.parameters);
    file.layers = std::move(model.layers);
}

}  // namespace

DESCRIBE(Controller)

bool Controller::Load() {
    const auto text = Resources::Text(Path());
    if (!text) return false;
    ControllerFile file;
    FromJson(file, *text);
    Complete(file);

    // A name without "/" is that of a clip beside this file.
    const auto load = [&](const std::string& name) {
        const std::string folder = name.find('/') == name.npos ? Path().substr(0, Path().rfind('/') + 1) : "";
        const Ref<Clip> clip = Assets::Load<Clip>(folder + name);
        if (!clip) throw Error("there is no clip \"" + folder + name + "\"");
        return clip;
    };

    std::vector<Ref<Clip>> found;
    if (file.base.empty()) {
        graph = std::make_shared<StateGraph>(StateGraph::Read(file.parameters, file.layers));
        for (const std::string& name : graph->clips) found.push_back(load(name));
    } else {
        base = Assets::Load<Controller>(file.base);
        if (!base) throw Error("there is no controller \"" + file.base + "\"");
        if (base->graph->layers.empty()) {
            base = {};  // or it would keep itself alive
            throw Error("the controller \"" + file.base + "\" is its own base");
        }
        graph = base->graph;
        found = base->clips;
    }
    for (const auto& [name, replacement] : file.clips) {
        const auto place = std::ranges::find(graph->clips, name);
        if (place == graph->clips.end())
            throw Error("no state plays a clip \"" + name + "\"" + ThereAre(graph->clips));
        found[static_cast<std::size_t>(place - graph->clips.begin())] = load(replacement);
    }
    TakeClips(std::move(found));
    return true;
}

Ref<Controller> Controller::OverrideOf(const Ref<Controller>& base) {
    const Ref<Controller> made = Assets::Make<Controller>();
    made->base = base;
    made->graph = base->graph;
    made->TakeClips(base->clips);
    return made;
}

Ref<Clip> Controller::FindClip(std::string_view name) const {
    const auto place = std::ranges::find(graph->clips, name);
    return place == graph->clips.end() ? Ref<Clip>()
                                       : clips[static_cast<std::size_t>(place - graph->clips.begin())];
}

void Controller::ReplaceClip(std::string_view name, const Ref<Clip>& clip) {
    const auto place = std::ranges::find(graph->clips, name);
    if (place == graph->clips.end() || !clip) return;
    std::vector<Ref<Clip>> next = clips;
    next[static_cast<std::size_t>(place - graph->clips.begin())] = clip;
    TakeClips(std::move(next));
}

void Controller::TakeClips(std::vector<Ref<Clip>> next) {
    clips = std::move(next);
    slots.clear();
    for (const Ref<Clip>& clip : clips) slots.push_back(rig.Add(*clip));
    ++version;
}

}  // namespace engine
