#pragma once

#include <functional>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/animation/animated.h"
#include "engine/animation/parameter.h"

namespace engine {

class Clip;
class Controller;
class StateBehaviour;

// What an animator reports about a state that it plays.
struct StateInfo {
    NameHash name, tag;  // several states can share a tag
    // How often the clip has played: 1.5 in the middle of the second time. A clip without a loop keeps its
    // last pose from 1 on, but its progress still grows.
    float progress = 0;
    float length = 0;  // seconds for playing the clip once, if the animator's Speed() is 1
    bool loops = false;
};

// Plays the clips of a controller's states on a figure. The figure's bones are objects below this one, and
// clips find them by their names. docs/animation.md explains controllers.
//
// An animator whose object was switched off starts from the beginning, with the initial parameters and the
// first state of each layer. An animator that was only disabled continues.
class Animator final : public Animated {
    DESCRIBED(Animated)
public:
    Animator();
    ~Animator() override;

    const Ref<Controller>& GetController() const { return controller; }
    void SetController(Ref<Controller> next);  // another controller starts from its beginning
    void BeginAnew();                          // returns to the initial parameters and the first states

    // ---- Parameters. If the controller lacks a parameter, or has it as another kind, writing it does
    // nothing, and reading it gives 0 or false. A trigger stays set until it causes a transition.
    bool HasParameter(NameHash name) const;
    void SetFloat(NameHash name, float value);
    void SetInt(NameHash name, int value);
    void SetBool(NameHash name, bool value);
    void SetTrigger(NameHash name);
    void ResetTrigger(NameHash name);
    float GetFloat(NameHash name) const;
    int GetInt(NameHash name) const;
    bool GetBool(NameHash name) const;

    // ---- States. Play and CrossFade take effect when the animators run, after OnFrame of all components. Of
    // several calls for a layer, only the last one counts. `from` is the progress at which the state begins.
    // If there is no such state, the log gets a warning, and the animator goes on.
    static constexpr int kFirstWithState = -1;  // in place of a layer: the first layer with this state
    void Play(NameHash state, float from = 0, int layer = kFirstWithState);
    void CrossFade(NameHash state, float seconds, float from = 0, int layer = kFirstWithState);
    bool HasState(NameHash state, int layer = kFirstWithState) const;

    // During a fade, State is the old state and NextState the new one. Otherwise NextState is empty.
    StateInfo State(int layer = 0) const;
    StateInfo NextState(int layer = 0) const;
    bool IsFading(int layer = 0) const;
    // The clips that State and NextState play. If a state mixes two clips, the one with the greater share is
    // first.
    std::vector<Ref<Clip>> Clips(int layer = 0) const;
    std::vector<Ref<Clip>> NextClips(int layer = 0) const;

    // This animator's instance of a state behaviour; absent if no state of the controller has one.
    template <class T>
    Ref<T> Behaviour() const {
        return FindBehaviour(T::DescribedType()).template As<T>();
    }

    int LayerNamed(std::string_view name) const;  // -1 if there is no such layer
    // How far the layer covers the layers below it, from 0 to 1.
    float LayerWeight(int layer) const;
    void SetLayerWeight(int layer, float weight);

    // ---- Root motion: how far the clips carry the whole figure ("travel" in their files). By default the
    // distance is ignored. The animator can move its object by this distance, or pass it to a callback.
    bool MovesObject() const { return movesObject; }
    void SetMovesObject(bool moves) { movesObject = moves; }
    // Calls `callback` in every frame with the distance, along the axes of the world. The animator then
    // doesn't move its object, even after SetMovesObject(true).
    void HandWayTo(std::function<void(Vec3 distance)> callback) { onTravel = std::move(callback); }

protected:
    void OnCreate() override;
    void Advance(float seconds) override;

private:
    // Everything that starts anew with the controller: the progress of the layers, and the parameters'
    // values.
    struct Run;

    Run* CurrentRun() const;  // makes a new run if necessary; null without a controller
    double* ValueOf(NameHash name, ParameterKind kind) const;  // null if there is no such parameter
    void Begin(NameHash state, float from, float fadeSeconds, int layer);  // for Play and CrossFade
    Ref<StateBehaviour> FindBehaviour(const TypeInfo& type) const;
    void CallEventsAndBehaviours(const std::shared_ptr<Run>& current);

    Ref<Controller> controller;
    bool movesObject = false;
    std::function<void(Vec3 distance)> onTravel;
    mutable std::shared_ptr<Run> run;  // mutable, because CurrentRun is const and can make a new run
};

}  // namespace engine
