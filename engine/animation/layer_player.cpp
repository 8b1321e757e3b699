#include "engine/animation/layer_player.h"

#include <algorithm>

namespace engine {

namespace {

double ValueOf(int parameter, const LayerPlayer::Values& values) {
    return values[static_cast<std::size_t>(parameter)];
}

bool Holds(const StateGraph::Condition& condition, const LayerPlayer::Values& values) {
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
        if (stay->state < 0 || stay->isNew) continue;
        stay->before = stay->progress;
        stay->progress += seconds * SpeedOf(*stay, values) / PlayTime(*stay, values);
    }
    // What a state's behaviours do at its exit counts for the next transition, which so waits for a frame.
    bool awaitsExit = false;
    if (IsFading() && (faded += seconds) >= fadeLength) {
        awaitsExit = !now.isOver && !StateOf(now).behaviours.empty();
        Leave(now, notices);
        now = std::exchange(next, {});
        held.clear();
    }

    if (wish.state >= 0) {
        Start(std::exchange(wish, {}), values, notices);
    } else if (const StateGraph::Transition* transition = awaitsExit ? nullptr : FindTransition(values)) {
        for (const StateGraph::Condition& condition : transition->conditions)
            if (IsTrigger(condition)) values[static_cast<std::size_t>(condition.parameter)] = 0;
        Start({transition->to, 0, transition->fade}, values, notices);
    }

    for (Stay* stay : {&now, &next})
        if (stay->state >= 0 && !stay->isOver)
            notices.push_back(
                {std::exchange(stay->isNew, false) ? NoticeKind::Enter : NoticeKind::Frame, layer, *stay});
}

bool LayerPlayer::IsTrigger(const StateGraph::Condition& condition) const {
    return controller.Parameters()[static_cast<std::size_t>(condition.parameter)].kind ==
           ParameterKind::Trigger;
}

// A fade ends undisturbed, but for triggers and for transitions from any state. One of these that leads to
// the state that plays anyway starts it again only by a trigger, as a bool would do so without end.
const StateGraph::Transition* LayerPlayer::FindTransition(const Values& values) const {
    const Stay& stay = IsFading() ? next : now;
    for (const StateGraph::Transition& transition : StateOf(stay).transitions) {
        const bool hasTrigger =
            std::ranges::any_of(transition.conditions, [&](const auto& c) { return IsTrigger(c); });
        if (IsFading() && !transition.fromAny && !hasTrigger) continue;
        if (transition.fromAny && transition.to == stay.state && !hasTrigger) continue;
        if (stay.progress < transition.at) continue;
        if (std::ranges::all_of(transition.conditions, [&](const auto& c) { return Holds(c, values); }))
            return &transition;
    }
    return nullptr;
}

void LayerPlayer::Start(const Wish& asked, const Values& values, std::vector<Notice>& notices) {
    const Stay stay{.state = asked.state, .progress = asked.from, .before = asked.from};
    if (asked.seconds == kAtOnce) {
        Leave(now, notices);
        Leave(next, notices);
        now = stay;
        next = {};
        held.clear();
        return;
    }
    if (IsFading()) {
        Pose pose(controller.Bones().Names().size());
        Sample(values, pose);
        held = std::move(pose);
        Leave(now, notices);
        now = next;
    }
    if (now.state == asked.state) {
        Leave(now, notices);
        now.isOver = true;
    }
    next = stay;
    faded = 0;
    fadeLength = asked.seconds;
}

void LayerPlayer::Leave(const Stay& stay, std::vector<Notice>& notices) const {
    if (stay.state >= 0 && !stay.isNew && !stay.isOver) notices.push_back({NoticeKind::Exit, layer, stay});
}

LayerPlayer::Clips LayerPlayer::ClipsOf(const Stay& stay, const Values& values) const {
    if (stay.state < 0) return {};
    const StateGraph::State& state = StateOf(stay);
    if (state.motions.empty()) return {};
    if (state.motions.size() == 1) return {state.motions.front().clip};

    const double value = ValueOf(state.blendBy, values);
    const auto above = std::ranges::upper_bound(state.motions, value, {}, &StateGraph::Motion::at);
    if (above == state.motions.begin()) return {above->clip};
    const StateGraph::Motion& below = *std::prev(above);
    if (above == state.motions.end()) return {below.clip};
    const float share = static_cast<float>((value - below.at) / (above->at - below.at));
    return share <= 0.5f ? Clips{below.clip, above->clip, share} : Clips{above->clip, below.clip, 1 - share};
}

// Seconds that a play-through takes at speed 1. A state without a clip counts as one second long.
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
    const Clips clips = ClipsOf(stay, values);
    const auto travelOf = [&](int clip) { return controller.ClipAt(clip)->Travel(1).z; };
    const float travel = clips.second < 0 ? travelOf(clips.first)
                                          : Lerp(travelOf(clips.first), travelOf(clips.second), clips.share);
    return travel > 0 ? speed * ValueOf(state.paceBy, values) * PlayTime(stay, values) / travel : speed;
}

float LayerPlayer::LengthOf(const Stay& stay, const Values& values) const {
    const auto speed = static_cast<float>(std::abs(SpeedOf(stay, values)));
    return PlayTime(stay, values) / (speed > 0 ? speed : 1);
}

void LayerPlayer::Sample(const Values& values, Pose& pose) const {
    if (held.empty())
        SampleStay(now, values, pose);
    else
        std::ranges::copy(held, pose.begin());
    if (!IsFading()) return;
    static thread_local Pose other;
    other.resize(pose.size());
    SampleStay(next, values, other);
    Mix(pose, other, FadedShare());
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
    static thread_local Pose other;
    other.assign(pose.size(), BonePose());
    sample(clips.second, other);
    Mix(pose, other, clips.share);
}

Vec3 LayerPlayer::Way(const Values& values) const {
    const auto wayOf = [&](const Stay& stay) {
        const auto wayIn = [&](int number) {
            const Clip& clip = *controller.ClipAt(number);
            return clip.Travel(static_cast<float>(stay.progress)) -
                   clip.Travel(static_cast<float>(stay.before));
        };
        const Clips clips = ClipsOf(stay, values);
        if (clips.first < 0) return Vec3();
        return clips.second < 0 ? wayIn(clips.first)
                                : Lerp(wayIn(clips.first), wayIn(clips.second), clips.share);
    };
    return IsFading() ? Lerp(wayOf(now), wayOf(next), FadedShare()) : wayOf(now);
}

}  // namespace engine
