#pragma once

#include "engine/animation/rig.h"
#include "engine/animation/state_graph.h"

namespace engine {

// What an animator plays: states with their clips, the parameters that code sets, and the transitions that
// these set off. docs/animation.md tells how to write one.
//
// An override controller has the states of its base and other clips in them.
class Controller final : public Asset {
    DESCRIBED(Asset)
public:
    static Ref<Controller> OverrideOf(const Ref<Controller>& base);
    const Ref<Controller>& Base() const { return base; }  // only an override controller has one

    const std::vector<Parameter>& Parameters() const { return graph->parameters; }

    // The clips by the names that the states use for them.
    const std::vector<std::string>& ClipNames() const { return graph->clips; }
    Ref<Clip> FindClip(std::string_view name) const;
    // Animators that play the old one go over to the new one. Does nothing when no state uses that name.
    void ReplaceClip(std::string_view name, const Ref<Clip>& clip);

    // ---- For animators. Clips go by their number in the graph.
    const StateGraph& Graph() const { return *graph; }
    const Ref<Clip>& ClipAt(int number) const { return clips[static_cast<std::size_t>(number)]; }
    std::span<const int> SlotsAt(int number) const { return slots[static_cast<std::size_t>(number)]; }
    const Rig& Bones() const { return rig; }
    int Version() const { return version; }  // changes with the clips

protected:
    bool Load() override;

private:
    void TakeClips(std::vector<Ref<Clip>> clips);

    Ref<Controller> base;
    std::shared_ptr<const StateGraph> graph = std::make_shared<StateGraph>();
    std::vector<Ref<Clip>> clips;
    std::vector<std::vector<int>> slots;
    Rig rig;
    int version = 0;
};

}  // namespace engine
