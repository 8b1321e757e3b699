#pragma once

#include "engine/animation/rig.h"
#include "engine/animation/state_graph.h"

namespace engine {

// What an animator plays: states with their clips, parameters that code sets, and transitions from state to
// state that depend on the parameters. docs/animation.md shows how to write a controller.
//
// An override controller has the same states as another controller, its base, but plays other clips in them.
class Controller final : public Asset {
    DESCRIBED(Asset)
public:
    // A new override controller. It plays the clips of `base` until ReplaceClip changes them.
    static Ref<Controller> OverrideOf(const Ref<Controller>& base);
    const Ref<Controller>& Base() const { return base; }  // only an override controller has one

    const std::vector<Parameter>& Parameters() const { return graph->parameters; }

    // The names by which the states call their clips. A clip that replaces another one takes over its name.
    const std::vector<std::string>& ClipNames() const { return graph->clips; }
    Ref<Clip> FindClip(std::string_view name) const;  // absent if no state uses this name
    // Animators that play the old clip change to the new one. Does nothing if no state uses this name.
    void ReplaceClip(std::string_view name, const Ref<Clip>& clip);

    // ---- For animators. `number` is a clip's index in ClipNames().
    const StateGraph& Graph() const { return *graph; }
    const Ref<Clip>& ClipAt(int number) const { return clips[static_cast<std::size_t>(number)]; }
    // Where the clip's bones are in a pose.
    std::span<const int> SlotsAt(int number) const { return slots[static_cast<std::size_t>(number)]; }
    const Rig& Bones() const { return rig; }  // all bones that the clips move
    int Version() const { return version; }   // changes whenever a clip is replaced

protected:
    bool Load() override;

private:
    void TakeClips(std::vector<Ref<Clip>> clips);  // `clips` is in the order of ClipNames()

    Ref<Controller> base;
    std::shared_ptr<const StateGraph> graph = std::make_shared<StateGraph>();
    std::vector<Ref<Clip>> clips;
    std::vector<std::vector<int>> slots;  // for each clip, where its bones are in a pose
    Rig rig;
    int version = 0;
};

}  // namespace engine
