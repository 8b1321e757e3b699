#pragma once

#include <vector>

#include "engine/animation/controller.h"

namespace engine {

// One layer of an animator at work: the state that plays, the one to which a fade leads, and the transitions
// between them. It knows no scene objects.
class LayerPlayer {
public:
    using Values = std::vector<double>;  // of the parameters, in the controller's order

    // A stay in a state.
    struct Stay {
        int state = -1;
        double progress = 0, before = 0;  // now and a frame ago; 1 after the first play-through, and on
        bool isNew = true;                // since this frame
        bool isOver = false;              // the same state has started again; what is left only fades
    };
    enum class NoticeKind { Enter, Frame, Exit };
    struct Notice {
        NoticeKind kind;
        int layer;
        Stay stay;
    };
    // What a stay plays: one clip, or two that mix, the one that counts more first. -1 for none.
    struct Clips {
        int first = -1, second = -1;
        float share = 0;  // of the second, up to a half
    };

    // The controller has to outlive this.
    LayerPlayer(const Controller& controller, int layer);

    // Goes to a state with the next frame, over a fade of so many seconds. Only the last call counts.
    static constexpr float kAtOnce = -1;
    void Begin(int state, float from, float seconds) { wish = {state, from, seconds}; }

    void Advance(float seconds, Values& values, std::vector<Notice>& notices);

    const Stay& Now() const { return now; }
    const Stay& Next() const { return next; }
    bool IsFading() const { return next.state >= 0; }
    const StateGraph::State& StateOf(const Stay& stay) const {
        return states[static_cast<std::size_t>(stay.state)];
    }
    Clips ClipsOf(const Stay& stay, const Values& values) const;
    float LengthOf(const Stay& stay, const Values& values) const;  // seconds, at the state's own speed

    // The pose has a place for each bone of the controller.
    void Sample(const Values& values, Pose& pose) const;
    // How far the figure itself went in this frame.
    Vec3 Way(const Values& values) const;

    float weight;  // beside the layers below

private:
    struct Wish {
        int state = -1;
        float from = 0, seconds = kAtOnce;
    };

    float FadedShare() const { return fadeLength > 0 ? std::min(faded / fadeLength, 1.0f) : 1; }
    double SpeedOf(const Stay& stay, const Values& values) const;
    float PlayTime(const Stay& stay, const Values& values) const;
    bool IsTrigger(const StateGraph::Condition& condition) const;
    const StateGraph::Transition* FindTransition(const Values& values) const;
    void Start(const Wish& asked, const Values& values, std::vector<Notice>& notices);
    void Leave(const Stay& stay, std::vector<Notice>& notices) const;
    void SampleStay(const Stay& stay, const Values& values, Pose& pose) const;

    const Controller& controller;
    int layer;
    const std::vector<StateGraph::State>& states;
    Stay now, next;
    float faded = 0, fadeLength = 0;  // seconds
    Pose held;                        // where a fade stood when another one took over; empty for none
    Wish wish;
};

}  // namespace engine
