#include "engine/animation/layer_player.h"

#include <algorithm>

namespace engine {

namespace {

double ValueOf(int parameter, const LayerPlayer::Values& values) {
    return values[static_cast<std::size_t>(parameter)];
}

bool IsTrue(const StateGraph::Condition& condition, const LayerPlayer::Values& values) {
    const double value = ValueOf(condition.parameter, values);
    switch (condition.test) {
        case StateGraph::Test::Is:
            return value == condition.value;
        case StateGraph::Test::IsNot:
            return value != condition.value;
        case StateGraph::Test::Above:
            return value > condition.value;
        case StateGraph::Test::Below:
            return value < condition.value;
    }
    return false;
}

}  // namespace

LayerPlayer::LayerPlayer(const Controller& controller, int layer)
    : controller(controller),
      layer(layer),
      states(controller.Graph().layers[static_cast<std::size_t>(layer)].states) {
    now.state = 0;
    weight = controller.Graph().layers[static_cast<std::size_t>(layer)].weight;
}

void LayerPlayer::Advance(float seconds, Values& values, std::vector<Notice>& notices) {
    for (Stay* stay : {&now, &next}) {
        if (stay->state < 0 || stay->isNew) continue;  // only the layer's very first state is still new here
        stay->before = stay->progress;
        stay->progress += seconds * SpeedOf(*stay, values) / PlayTime(*stay, values);
    }

    // Behaviours can set parameters in OnExit, which the animator calls at the end of this frame. The next
    // transition should depend on these parameters, so this transition waits for a frame.
    bool waitsForOnExit = false;
    if (IsFading()) faded += seconds;
    const bool hasFadeEnded = IsFading() && faded >= fadeLength;
    if (hasFadeEnded) {
        waitsForOnExit = !now.isOver && !StateOf(now).behaviours.empty();
        ReportExit(now, notices);
        now = next;
        next = {};
        interrupted.clear();
    }

    if (requested.state >= 0) {
        const Request request = requested;
        requested = {};
        Start(request, values, notices);
    } else if (!waitsForOnExit) {
        TakeTransition(values, notices);
    }

    for (Stay* stay : {&now, &next}) {
        if (stay->state < 0 || stay->isOver) continue;
        const NoticeKind kind = stay->isNew ? NoticeKind::Enter : NoticeKind::Frame;
        stay->isNew = false;
        notices.push_back({kind, layer, *stay});
    }
}

// Starts the first transition whose conditions are true, if there is one, and resets its triggers.
void LayerPlayer::TakeTransition(Values& values, std::vector<Notice>& notices) {
    const StateGraph::Transition* const transition = FindTransition(values);
    if (!transition) return;
    for (const StateGraph::Condition& condition : transition->conditions)
        if (IsTrigger(condition)) values[static_cast<std::size_t>(condition.parameter)] = 0;
    Start({.state = transition->to, .fadeSeconds = transition->fade}, values, notices);
}

bool LayerPlayer::IsTrigger(const StateGraph::Condition& condition) const {
    return controller.Parameters()[static_cast<std::size_t>(condition.parameter)].kind ==
           ParameterKind::Trigger;
}

// Two kinds of transitions are limited:
// - During a fade, only those with a trigger and those that lead out of every state ("from any") can start.
// - A transition from any state can lead to the state that plays already. Only a trigger can then start the
//   state again, because a bool stays true and would start it again in every frame.
const StateGraph::Transition* LayerPlayer::FindTransition(const Values& values) const {
    const Stay& stay = IsFading() ? next : now;
    for (const StateGraph::Transition& transition : StateOf(stay).transitions) {
        const bool hasTrigger = std::ranges::any_of(
            transition.conditions, [&](const auto& condition) { return IsTrigger(condition); });
        if (IsFading() && !transition.fromAny && !hasTrigger) continue;
        if (transition.fromAny && transition.to == stay.state && !hasTrigger) continue;
        if (stay.progress < transition.at) continue;
        const bool isAllowed = std::ranges::all_of(
            transition.conditions, [&](const auto& condition) { return IsTrue(condition, values); });
        if (isAllowed) return &transition;
    }
    return nullptr;
}

void LayerPlayer::Start(const Request& request, const Values& values, std::vector<Notice>& notices) {
    const Stay stay{.state = request.state, .progress = request.from, .before = request.from};
    if (request.fadeSeconds == kAtOnce) {
        ReportExit(now, notices);
        ReportExit(next, notices);
        now = stay;
        next = {};
        interrupted.clear();
        return;
    }
    if (IsFading()) {  // the new fade interrupts this one
        Pose pose(controller.Bones().Names().size());
        Sample(values, pose);
        interrupted = std::move(pose);
        ReportExit(now, notices);
        now = next;
    }
    const bool startsAgain = now.state == request.state;
    if (startsAgain) {  // the behaviours get OnExit now, and not when the fade has ended
        ReportExit(now, notices);
        now.isOver = true;
    }
    next = stay;
    faded = 0;
    fadeLength = request.fadeSeconds;
}

// A stay that has not been reported yet got no OnEnter, so it gets no OnExit either.
void LayerPlayer::ReportExit(const Stay& stay, std::vector<Notice>& notices) const {
    if (stay.state >= 0 && !stay.isNew && !stay.isOver) notices.push_back({NoticeKind::Exit, layer, stay});
}

LayerPlayer::Clips LayerPlayer::ClipsOf(const Stay& stay, const Values& values) const {
    if (stay.state < 0) return {};
    const StateGraph::State& state = StateOf(stay);
    if (state.motions.empty()) return {};
    if (state.motions.size() == 1) return {state.motions.front().clip};

    // The clips to mix are those whose `at` is next below and next above the parameter.
    const double value = ValueOf(state.blendBy, values);
    const auto above = std::ranges::upper_bound(state.motions, value, {}, &StateGraph::Motion::at);
    if (above == state.motions.begin()) return {above->clip};
    const StateGraph::Motion& below = *std::prev(above);
    if (above == state.motions.end()) return {below.clip};
    const float share = static_cast<float>((value - below.at) / (above->at - below.at));
    // The clip with the greater share comes first, because the animator only calls the first clip's events.
    return share <= 0.5f ? Clips{below.clip, above->clip, share} : Clips{above->clip, below.clip, 1 - share};
}

// How many seconds the state's clip takes at speed 1. A state without a clip takes one second.
float LayerPlayer::PlayTime(const Stay& stay, const Values& values) const {
    const Clips clips = ClipsOf(stay, values);
    if (clips.first < 0) return 1;
    const float length = controller.ClipAt(clips.first)->Length();
    return clips.second < 0 ? length : Lerp(length, controller.ClipAt(clips.second)->Length(), clips.share);
}

double LayerPlayer::SpeedOf(const Stay& stay, const Values& values) const {
    const StateGraph::State& state = StateOf(stay);
    const double speed = state.speed * (state.speedBy < 0 ? 1 : ValueOf(state.speedBy, values));
    if (state.paceBy < 0 || state.motions.empty()) return speed;
    // The clip plays as fast as the figure moves, so that its feet don't slide. At speed 1 it would go
    // `travel` metres in PlayTime seconds.
    const Clips clips = ClipsOf(stay, values);
    const auto travelOf = [&](int clip) { return controller.ClipAt(clip)->Travel(1).z; };
    const float travel = clips.second < 0 ? travelOf(clips.first)
                                          : Lerp(travelOf(clips.first), travelOf(clips.second), clips.share);
    return travel > 0 ? speed * ValueOf(state.paceBy, values) * PlayTime(stay, values) / travel : speed;
}

float LayerPlayer::LengthOf(const Stay& stay, const Values& values) const {
    const auto speed = static_cast<float>(std::abs(SpeedOf(stay, values)));
    return PlayTime(stay, values) / (speed > 0 ? speed : 1);  // a state that stands still counts as speed 1
}

void LayerPlayer::Sample(const Values& values, Pose& pose) const {
    if (interrupted.empty())
        SampleStay(now, values, pose);
    else
        std::ranges::copy(interrupted, pose.begin());
    if (!IsFading()) return;
    static thread_local Pose nextPose;  // static, so that its memory is reused
    nextPose.resize(pose.size());
    SampleStay(next, values, nextPose);
    Mix(pose, nextPose, FadedShare());
}

void LayerPlayer::SampleStay(const Stay& stay, const Values& values, Pose& pose) const {
    std::ranges::fill(pose, BonePose());
    const Clips clips = ClipsOf(stay, values);
    if (clips.first < 0) return;
    const auto sample = [&](int clip, Pose& to) {
        controller.ClipAt(clip)->Sample(static_cast<float>(stay.progress), controller.SlotsAt(clip), to);
    };
    sample(clips.first, pose);
    if (clips.second < 0) return;
    static thread_local Pose secondPose;
    secondPose.assign(pose.size(), BonePose());
    sample(clips.second, secondPose);
    Mix(pose, secondPose, clips.share);
}

Vec3 LayerPlayer::TravelInFrame(const Values& values) const {
    const auto travelOf = [&](const Stay& stay) {
        const auto travelOfClip = [&](int number) {
            const Clip& clip = *controller.ClipAt(number);
            return clip.Travel(static_cast<float>(stay.progress)) -
                   clip.Travel(static_cast<float>(stay.before));
        };
        const Clips clips = ClipsOf(stay, values);
        if (clips.first < 0) return Vec3();
        return clips.second < 0 ? travelOfClip(clips.first)
                                : Lerp(travelOfClip(clips.first), travelOfClip(clips.second), clips.share);
    };
    return IsFading() ? Lerp(travelOf(now), travelOf(next), FadedShare()) : travelOf(now);
}

}  // namespace engine
