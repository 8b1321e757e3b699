#pragma once

#include <vector>

#include "engine/animation/controller.h"

namespace engine {

// Plays one layer of a controller for an animator: it goes from state to state, and calculates the pose. It
// doesn't move any scene objects, and doesn't call events or state behaviours. It only lists what to call.
class LayerPlayer {
public:
    using Values = std::vector<double>;  // the values of the parameters, in the controller's order

    // The time in which a state plays, from its start to the end of the fade that leads out of it.
    struct Stay {
        int state = -1;                   // index in the layer; -1 for none
        double progress = 0, before = 0;  // how often the clip has played so far, and the same a frame ago
        bool isNew = true;                // no notice has reported this stay yet
        bool isOver = false;              // the same state has started again, and this stay only fades out
    };
    enum class NoticeKind { Enter, Frame, Exit };
    // Tells the animator to call a state's clip events and behaviours.
    struct Notice {
        NoticeKind kind;
        int layer;
        Stay stay;
    };
    // What a state plays: one clip, or a mix of two. The clips are indices in the controller; -1: none.
    struct Clips {
        int first = -1, second = -1;
        float share = 0;  // the second clip's share of the mix, at most a half
    };

    // The controller must live longer than this object.
    LayerPlayer(const Controller& controller, int layer);

    // A value for the `fadeSeconds` of Begin: the new state replaces the old one without a fade. With 0
    // seconds instead, the old state still ends a frame later.
    static constexpr float kAtOnce = -1;
    // Goes to a state in the next frame. `from` is the progress at which the state begins. If there are
    // several calls before that frame, only the last one counts.
    void Begin(int state, float from, float fadeSeconds) { requested = {state, from, fadeSeconds}; }

    // Plays on, and changes the state if a transition is possible. This resets the transition's triggers in
    // `values`. Adds to `notices` what the animator should call.
    void Advance(float seconds, Values& values, std::vector<Notice>& notices);

    const Stay& Now() const { return now; }
    const Stay& Next() const { return next; }  // has a state only during a fade
    bool IsFading() const { return next.state >= 0; }
    const StateGraph::State& StateOf(const Stay& stay) const {
        return states[static_cast<std::size_t>(stay.state)];
    }
    Clips ClipsOf(const Stay& stay, const Values& values) const;
    // Seconds for playing the clips once, as fast as the state plays them.
    float LengthOf(const Stay& stay, const Values& values) const;

    // Writes the layer's present pose into `pose`, which must have the size of the controller's Bones().
    void Sample(const Values& values, Pose& pose) const;
    // How far the clips carry the whole figure in this frame (Clip::Travel).
    Vec3 TravelInFrame(const Values& values) const;

    float weight;  // how far this layer covers the layers below it, from 0 to 1

private:
    // A state to start: where its progress begins, and the seconds of the fade or kAtOnce.
    struct Request {
        int state = -1;
        float from = 0, fadeSeconds = kAtOnce;
    };

    // How far the fade has gone, from 0 to 1.
    float FadedShare() const { return fadeLength > 0 ? std::min(faded / fadeLength, 1.0f) : 1; }
    double SpeedOf(const Stay& stay, const Values& values) const;  // 1 for the clip's own speed
    float PlayTime(const Stay& stay, const Values& values) const;  // seconds at the clip's own speed
    bool IsTrigger(const StateGraph::Condition& condition) const;
    const StateGraph::Transition* FindTransition(const Values& values) const;
    void TakeTransition(Values& values, std::vector<Notice>& notices);
    void Start(const Request& request, const Values& values, std::vector<Notice>& notices);
    void ReportExit(const Stay& stay, std::vector<Notice>& notices) const;
    void SampleStay(const Stay& stay, const Values& values, Pose& pose) const;

    const Controller& controller;
    int layer;
    const std::vector<StateGraph::State>& states;
    Stay now, next;                   // `next` has a state only during a fade
    float faded = 0, fadeLength = 0;  // seconds since the fade began, and length of the fade
    // If a fade was interrupted by another one, the new fade starts from this pose instead of `now`.
    // Otherwise the pose is empty.
    Pose interrupted;
    Request requested;  // the last call of Begin, until the next frame
};

}  // namespace engine
