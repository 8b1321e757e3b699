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

struct StateInfo {
    NameHash name, tag;
    float progress = 0;  // 1 after the first play-through; it goes on, whether the state loops or not
    float length = 0;    // seconds that a play-through takes at the state's own speed
    bool loops = false;
};

// Plays the states of a controller on a figure, whose bones are the objects of their names below this one.
//
// When its object is switched off everything begins anew: parameters, layers and the first states. An
// animator that is only disabled goes on where it was.
class Animator final : public Animated {
    DESCRIBED(Animated)
public:
    Animator();
    ~Animator() override;

    const Ref<Controller>& GetController() const { return controller; }
    void SetController(Ref<Controller> next);  // begins anew
    void BeginAnew();

    // ---- Parameters. Writing one that the controller lacks does nothing, reading it gives 0 or false. A
    // trigger stays set until a transition goes off by it.
    bool HasParameter(NameHash name) const;
    void SetFloat(NameHash name, float value);
    void SetInt(NameHash name, int value);
    void SetBool(NameHash name, bool value);
    void SetTrigger(NameHash name);
    void ResetTrigger(NameHash name);
    float GetFloat(NameHash name) const;
    int GetInt(NameHash name) const;
    bool GetBool(NameHash name) const;

    // ---- States. A change begins when the animators run, after all frames; the last call counts. `from`
    // is the progress at which the state begins.
    static constexpr int kFirstWithState = -1;
    void Play(NameHash state, float from = 0, int layer = kFirstWithState);
    void CrossFade(NameHash state, float seconds, float from = 0, int layer = kFirstWithState);
    bool HasState(NameHash state, int layer = kFirstWithState) const;

    // While a fade leads from one state to the next, State is still the old one.
    StateInfo State(int layer = 0) const;
    StateInfo NextState(int layer = 0) const;
    bool IsFading(int layer = 0) const;
    // The clips that such a state plays, the one that counts most first; none while there is no next state.
    std::vector<Ref<Clip>> Clips(int layer = 0) const;
    std::vector<Ref<Clip>> NextClips(int layer = 0) const;

    // This animator's own instance; absent when no state has one.
    template <class T>
    Ref<T> Behaviour() const {
        return FindBehaviour(T::DescribedType()).template As<T>();
    }

    int LayerNamed(std::string_view name) const;  // -1 for none
    float LayerWeight(int layer) const;
    void SetLayerWeight(int layer, float weight);

    // ---- Root motion: the way that the clips travel. The animator moves its object by it, hands it over, or
    // lets it be.
    bool MovesObject() const { return movesObject; }
    void SetMovesObject(bool moves) { movesObject = moves; }
    void HandWayTo(std::function<void(Vec3 way)> next) { taker = std::move(next); }

protected:
    void OnCreate() override;
    void Advance(float seconds) override;

private:
    struct Run;

    Run* CurrentRun() const;  // made when needed; nothing without a controller
    double* ValueOf(NameHash name, ParameterKind kind) const;
    void Begin(NameHash state, float from, float seconds, int layer);
    Ref<StateBehaviour> FindBehaviour(const TypeInfo& type) const;
    void Tell(const std::shared_ptr<Run>& now);

    Ref<Controller> controller;
    bool movesObject = false;
    std::function<void(Vec3 way)> taker;
    mutable std::shared_ptr<Run> run;
};

}  // namespace engine
