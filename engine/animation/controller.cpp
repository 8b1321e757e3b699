#include "engine/animation/controller.h"

#include <algorithm>
#include <map>

#include "engine/core/there_are.h"
#include "engine/data/resources.h"

namespace engine {

namespace {

// A controller's file as it is written. docs/animation.md describes the fields.
struct ControllerFile {
    DESCRIBED_RECORD()
    std::string base;                          // only for an override controller
    std::string like;                          // another controller, to which this file adds something
    std::map<std::string, std::string> clips;  // the name of a clip in the base, and the clip to play instead
    Value parameters = Value::Members{}, layers = Value::Members{};
};

DESCRIBE(ControllerFile, base, like, clips, parameters, layers)

// Adds the fields in `added` to `layer`. Added states replace those of the same name. Added transitions are
// checked before those of `layer`.
void ExtendLayer(Value& layer, const Value& added) {
    for (const auto& [key, value] : added.AsObject()) {
        if (key == "states") {
            for (const auto& [name, state] : value.AsObject()) layer[key][name] = state;
        } else if (key == "transitions" && layer.Find(key)) {
            Value::List& transitions = layer[key].AsList();
            transitions.insert(transitions.begin(), value.AsList().begin(), value.AsList().end());
        } else {
            layer[key] = value;
        }
    }
}

// Adds the contents of the file that `file` names in "like". That file can name another one in turn.
void Complete(ControllerFile& file, int depth = 0) {
    constexpr int kDeepest = 8;  // more files in a row are taken for a file that names itself
    if (file.like.empty()) return;
    if (depth > kDeepest) throw Error("the controller \"" + file.like + "\" names itself in \"like\"");
    const auto text = Resources::Text(file.like);
    if (!text) throw Error("there is no controller \"" + file.like + "\"");
    ControllerFile model;  // the controller to which `file` adds something
    FromJson(model, *text);
    Complete(model, depth + 1);
    for (const auto& [kind, added] : file.parameters.AsObject()) {
        if (added.IsList())  // triggers have no initial values
            for (const Value& trigger : added.AsList()) model.parameters[kind].Add(trigger);
        else
            for (const auto& [name, initial] : added.AsObject()) model.parameters[kind][name] = initial;
    }
    for (const auto& [name, added] : file.layers.AsObject()) ExtendLayer(model.layers[name], added);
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

    // A name without "/" means a clip in the folder of this file.
    const auto loadClip = [&](const std::string& name) {
        const std::string folder = name.find('/') == name.npos ? Path().substr(0, Path().rfind('/') + 1) : "";
        const Ref<Clip> clip = Assets::Load<Clip>(folder + name);
        if (!clip) throw Error("there is no clip \"" + folder + name + "\"");
        return clip;
    };

    std::vector<Ref<Clip>> found;
    if (file.base.empty()) {
        graph = std::make_shared<StateGraph>(StateGraph::Read(file.parameters, file.layers));
        for (const std::string& name : graph->clips) found.push_back(loadClip(name));
    } else {
        base = Assets::Load<Controller>(file.base);
        if (!base) throw Error("there is no controller \"" + file.base + "\"");
        const bool isStillLoading = base->graph->layers.empty();  // then the base is this controller itself
        if (isStillLoading) {
            base = {};  // an object that refers to itself would never be deleted
            throw Error("the controller \"" + file.base + "\" is its own base");
        }
        graph = base->graph;
        found = base->clips;
    }
    for (const auto& [name, replacement] : file.clips) {
        const auto place = std::ranges::find(graph->clips, name);
        if (place == graph->clips.end())
            throw Error("no state plays a clip \"" + name + "\"" + ThereAre(graph->clips));
        found[static_cast<std::size_t>(place - graph->clips.begin())] = loadClip(replacement);
    }
    TakeClips(std::move(found));
    return true;
}

Ref<Controller> Controller::OverrideOf(const Ref<Controller>& base) {
    const Ref<Controller> controller = Assets::Make<Controller>();
    controller->base = base;
    controller->graph = base->graph;
    controller->TakeClips(base->clips);
    return controller;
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
