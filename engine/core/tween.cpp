#include "engine/core/tween.h"

#include <algorithm>

#include "engine/core/contain.h"
#include "engine/core/per_run.h"
#include "engine/core/time.h"
#include "engine/scene/scene_object.h"

namespace engine {

struct Tween::State {
    Ref<const Referable> target;
    std::function<void(float)> apply;                  // see Run
    std::function<float(float)> curve;                 // see Shape; empty for a tween that uses `ease`
    std::function<void()> begin, update, end, killed;  // the actions of OnBegin, OnUpdate, OnEnd and OnKill
    engine::Ease ease = engine::Ease::OutQuad;
    float seconds = 0;   // the length of one round
    float delay = 0;     // seconds before the first round
    float speed = 1;     // a factor for the time that passes
    double elapsed = 0;  // seconds since the start, including the delay
    int rounds = 1;      // -1 for a tween without an end
    double round = 0;    // the number of the current round, from 0
    Loop loop = Loop::Restart;
    bool unscaled = false, paused = false, begun = false, ended = false;
    bool completing = false;        // true during Complete, so that the tween's actions can't call it again
    bool isPart = false;            // whether a sequence moves this tween
    std::weak_ptr<State> sequence;  // for a part, the tween that stands for its sequence

    bool IsOver() const {
        const auto whole = sequence.lock();
        return ended || (whole && whole->IsOver());
    }

    // Applies the change as it is `time` seconds after the start. Returns true when the last round is over.
    bool MoveTo(double time) {
        if (time < delay) return false;
        const bool isFirstMove = !begun;
        begun = true;
        if (isFirstMove && begin) begin();
        if (ended) return false;  // `begin` has killed or completed the tween
        const double roundsDone = RoundsDoneAfter(time - delay);
        const bool isAtEnd = rounds >= 0 && roundsDone >= rounds;
        const double roundBefore = round;
        round = isAtEnd ? std::max(rounds - 1, 0) : std::floor(roundsDone);
        if (apply) {
            // The last frame of a round is mostly a little before its end. So the end is applied now, before
            // the next round begins.
            if (roundBefore < round) apply(ValueAt(round - 1, 1));
            if (!ended) apply(ValueAt(round, isAtEnd ? 1 : static_cast<float>(roundsDone - round)));
        }
        if (update && !ended) update();
        return isAtEnd;
    }

    double RoundsDoneAfter(double secondsOfMoving) const {
        if (seconds > 0) return secondsOfMoving / seconds;
        return rounds < 0 ? 0 : rounds;  // without a length, a tween that has an end reaches it at once
    }

    // How much of the change is done after the `share` (0 to 1) of a round's time. `inRound` is the number of
    // that round, from 0.
    float ValueAt(double inRound, float share) const {
        const bool goesBack = loop == Loop::BackAndForth && std::fmod(inRound, 2) == 1;
        if (goesBack) share = 1 - share;
        const float value = curve ? curve(share) : Eased(ease, share);
        // With GoOn, each earlier round has added one whole change.
        return loop == Loop::GoOn ? value + static_cast<float>(inRound) : value;
    }

    void Finish() {
        ended = true;
        if (end) end();
    }
};

namespace {

PerRun<std::vector<std::shared_ptr<Tween::State>>> tweens;

// Calls the action for each running tween whose target meets the condition. Parts of sequences are left out,
// because they run and end with their sequence.
template <class Condition, class Action>
void EachTweenIf(const Condition& condition, const Action& action) {
    for (const auto& state : std::vector(*tweens)) {  // a copy, because the action may start other tweens
        const Referable* target = state->target.Get();
        const bool isRunning = !state->ended && !state->isPart && target;
        if (isRunning && condition(*target)) action(*state);
    }
}

const SceneObject* ObjectOf(const Referable& target) {
    if (target.IsA(Component::DescribedType())) return &static_cast<const Component&>(target).Object();
    return target.IsA(SceneObject::DescribedType()) ? static_cast<const SceneObject*>(&target) : nullptr;
}

// The condition for tweens of an object or component. Those of an object include those of its components.
auto BelongsTo(const Referable& owner) {
    return [&owner](const Referable& target) { return &target == &owner || ObjectOf(target) == &owner; };
}
bool BelongsToAnything(const Referable&) { return true; }

void Kill(Tween::State& state) {
    if (state.ended) return;
    state.ended = true;
    if (!state.killed || !state.target) return;
    const std::function<void()> actions = std::exchange(state.killed, nullptr);
    Contain(state.target.Get(), actions);  // runs the actions, and logs their errors
}

void Complete(Tween::State& state) {
    if (state.ended || !state.target || state.completing) return;
    state.completing = true;
    Contain(state.target.Get(), [&] {
        if (state.rounds < 0) state.rounds = 1;  // a tween without an end stops after its first round
        state.MoveTo(state.delay + static_cast<double>(state.seconds) * state.rounds);
        if (!state.ended) state.Finish();
    });
    state.completing = false;
    state.ended = true;  // even if an action has raised an error
}

void AddAction(std::function<void()>& actions, std::function<void()> next) {
    if (actions)
        next = [first = std::move(actions), second = std::move(next)] {
            first();
            second();
        };
    actions = std::move(next);
}

}  // namespace

Tween Tween::Run(const Referable& target, float seconds, std::function<void(float)> apply) {
    const auto state = std::make_shared<State>();
    state->target = &target;
    state->seconds = seconds;
    state->apply = std::move(apply);
    tweens->push_back(state);
    return Tween(state);
}

// The following functions may keep a reference to the object, because a tween ends with its target.

Tween Tween::Move(SceneObject& object, Vec3 position, float seconds) {
    return To(
        object, [&object] { return object.Position(); }, [&object](Vec3 p) { object.SetPosition(p); },
        position, seconds);
}
Tween Tween::MoveLocal(SceneObject& object, Vec3 position, float seconds) {
    return To(
        object, [&object] { return object.LocalPosition(); },
        [&object](Vec3 p) { object.SetLocalPosition(p); }, position, seconds);
}
Tween Tween::Turn(SceneObject& object, const Rotation& turn, float seconds) {
    return To(
        object, [&object] { return object.Turn(); }, [&object](const Rotation& r) { object.SetTurn(r); },
        turn, seconds);
}
Tween Tween::TurnLocal(SceneObject& object, const Rotation& turn, float seconds) {
    return To(
        object, [&object] { return object.LocalTurn(); },
        [&object](const Rotation& r) { object.SetLocalTurn(r); }, turn, seconds);
}
Tween Tween::TurnAngles(SceneObject& object, Vec3 degrees, float seconds) {
    return To(
        object, [&object] { return object.LocalAngles(); }, [&object](Vec3 a) { object.SetLocalAngles(a); },
        degrees, seconds);
}
Tween Tween::Scale(SceneObject& object, Vec3 scale, float seconds) {
    return To(
        object, [&object] { return object.LocalScale(); }, [&object](Vec3 s) { object.SetLocalScale(s); },
        scale, seconds);
}
Tween Tween::Wait(const Referable& target, float seconds) { return Run(target, seconds, nullptr); }

Tween& Tween::Ease(engine::Ease ease) {
    state->ease = ease;
    return *this;
}
Tween& Tween::Shape(std::function<float(float)> curve) {
    state->curve = std::move(curve);
    return *this;
}
Tween& Tween::Flash(engine::Ease ease, float strokes, float fading) {
    return Shape([=](float t) { return Flashed(ease, t, strokes, fading); });
}
Tween& Tween::Speed(float factor) {
    if (state) state->speed = std::max(factor, 0.0f);
    return *this;
}
Tween& Tween::Delay(float seconds) {
    state->delay = seconds;
    return *this;
}
Tween& Tween::Loops(int rounds, Loop kind) {
    state->rounds = rounds;
    state->loop = kind;
    return *this;
}
Tween& Tween::Unscaled(bool unscaled) {
    state->unscaled = unscaled;
    return *this;
}
Tween& Tween::OnBegin(std::function<void()> action) {
    AddAction(state->begin, std::move(action));
    return *this;
}
Tween& Tween::OnUpdate(std::function<void()> action) {
    state->update = std::move(action);
    return *this;
}
Tween& Tween::OnEnd(std::function<void()> action) {
    AddAction(state->end, std::move(action));
    return *this;
}

Tween& Tween::OnKill(std::function<void()> action) {
    AddAction(state->killed, std::move(action));
    return *this;
}

bool Tween::IsRunning() const { return state && !state->ended && state->target; }
bool Tween::IsAnyRunningOn(const Referable& target) {
    bool found = false;
    EachTweenIf(BelongsTo(target), [&found](const State&) { found = true; });
    return found;
}
void Tween::Pause(bool paused) {
    if (state) state->paused = paused;
}
void Tween::Complete() {
    if (state) engine::Complete(*state);
}
void Tween::Kill() {
    if (state) engine::Kill(*state);
}

void Tween::CompleteAllOf(const Referable& target) { EachTweenIf(BelongsTo(target), engine::Complete); }
void Tween::KillAllOf(const Referable& target) { EachTweenIf(BelongsTo(target), engine::Kill); }
void Tween::KillAllBelow(const SceneObject& top) {
    const auto isBelow = [&top](const Referable& target) {
        const SceneObject* object = ObjectOf(target);
        return object && object->IsBelow(top);
    };
    EachTweenIf(isBelow, engine::Kill);
}
void Tween::CompleteAll() { EachTweenIf(BelongsToAnything, engine::Complete); }
void Tween::KillAll() { EachTweenIf(BelongsToAnything, engine::Kill); }

void Tween::Advance() {
    const std::size_t count = tweens->size();  // tweens that an action starts now wait for the next frame
    for (std::size_t i = 0; i < count; ++i) {
        const std::shared_ptr<State> state = (*tweens)[i];
        if (state->ended || state->isPart) continue;
        const Referable* target = state->target.Get();
        if (!target) state->ended = true;
        if (!target || state->paused) continue;
        state->elapsed += (state->unscaled ? Time::UnscaledDelta() : Time::Delta()) * state->speed;
        const bool succeeded = Contain(target, [&] {
            const bool isAtEnd = state->MoveTo(state->elapsed);
            if (isAtEnd && !state->ended) state->Finish();
        });
        if (!succeeded) state->ended = true;
    }
    std::erase_if(*tweens, [](const auto& state) { return state->ended || state->isPart; });
}

// ---- Sequences. Tween::Advance moves only the tween that stands for the whole. That tween moves the parts.

Sequence& Sequence::Insert(float seconds, Tween tween) {
    tween.state->isPart = true;
    const int rounds = std::max(tween.state->rounds, 1);  // a tween without an end gets one round
    const float length = tween.state->delay + tween.state->seconds * static_cast<float>(rounds);
    parts.push_back({.start = seconds, .end = seconds + length, .tween = tween.state});
    end = std::max(end, seconds + length);
    return *this;
}
Sequence& Sequence::Append(Tween tween) {
    lastStart = end;
    return Insert(lastStart, std::move(tween));
}
Sequence& Sequence::Join(Tween tween) { return Insert(lastStart, std::move(tween)); }
Sequence& Sequence::AppendWait(float seconds) {
    lastStart = end;
    end += seconds;
    return *this;
}
Sequence& Sequence::AppendCall(std::function<void()> action) {
    return Append(Tween::Wait(*target, 0).OnEnd(std::move(action)));
}

void Sequence::Part::GoOnTo(float time) const {
    if (tween->ended || !tween->target || time < start) return;
    if (time < end)
        tween->MoveTo(time - start);
    else
        Complete(*tween);
}
void Sequence::Part::GoBackTo(float time) const {
    if (!tween->begun || !tween->target || time >= end) return;
    tween->ended = false;
    tween->MoveTo(std::max(time - start, tween->delay));  // during the delay, MoveTo changes nothing
}

Tween Sequence::Play(bool unscaled) {
    Tween whole = Tween::Run(*target, end, nullptr).Ease(Ease::Linear).Unscaled(unscaled);
    // The state holds this function. So the function has a plain pointer to the state, because a shared one
    // would keep the state alive for ever.
    whole.state->apply = [parts = parts, length = end, shareBefore = 0.0f,
                          sequence = whole.state.get()](float share) mutable {
        constexpr float kBeforeAllParts = -1;
        const float time = share * length;
        const bool goesBack = share < shareBefore;
        shareBefore = share;
        // Unless the sequence runs back and forth, a new round begins with all parts at their start. The last
        // part goes back first, because each part has started from the values that the earlier ones left.
        if (goesBack)
            for (auto part = parts.rbegin(); part != parts.rend(); ++part)
                part->GoBackTo(sequence->loop == Tween::Loop::BackAndForth ? time : kBeforeAllParts);
        for (const Part& part : parts)
            if (!sequence->IsOver()) part.GoOnTo(time);
    };
    for (const Part& part : parts) part.tween->sequence = whole.state;
    return whole;
}

}  // namespace engine
