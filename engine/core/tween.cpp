#include "engine/core/tween.h"

#include <algorithm>

#include "engine/core/contain.h"
#include "engine/core/per_run.h"
#include "engine/core/time.h"
#include "engine/scene/scene_object.h"

namespace engine {

struct Tween::State {
    Ref<const Referable> target;
    std::function<void(float)> apply;
    std::function<float(float)> curve;
    std::function<void()> begin, update, end, killed;
    engine::Ease ease = engine::Ease::OutQuad;
    float seconds = 0, delay = 0, speed = 1;
    double elapsed = 0;
    int rounds = 1;
    double round = 0;  // the one going on
    Loop loop = Loop::Restart;
    bool unscaled = false, paused = false, begun = false, ended = false, isPart = false;
    bool completing = false;
    std::weak_ptr<State> sequence;  // of which it is a part

    bool IsOver() const {
        const auto whole = sequence.lock();
        return ended || (whole && whole->IsOver());
    }

    // Puts the target where it belongs `time` seconds after the start; true at the end.
    bool MoveTo(double time) {
        if (time < delay) return false;
        if (!std::exchange(begun, true) && begin) begin();
        if (ended) return false;
        const double moving = time - delay;
        const double passed = seconds > 0 ? moving / seconds : rounds < 0 ? 0 : rounds;
        const bool last = rounds >= 0 && passed >= rounds;
        const double before = std::exchange(round, last ? std::max(rounds - 1, 0) : std::floor(passed));
        if (apply) {
            if (before < round) apply(ValueAt(round - 1, 1));  // no round stops short of its end
            if (!ended) apply(ValueAt(round, last ? 1 : static_cast<float>(passed - round)));
        }
        if (update && !ended) update();
        return last;
    }

    float ValueAt(double inRound, float share) const {
        if (loop == Loop::BackAndForth && std::fmod(inRound, 2) == 1) share = 1 - share;
        const float value = curve ? curve(share) : Eased(ease, share);
        return loop == Loop::GoOn ? value + static_cast<float>(inRound) : value;
    }

    void Finish() {
        ended = true;
        if (end) end();
    }
};

namespace {

PerRun<std::vector<std::shared_ptr<Tween::State>>> tweens;

template <class Fits, class Action>
void EachThat(const Fits& fits, const Action& action) {
    for (const auto& state : std::vector(*tweens)) {
        const Referable* target = state->target.Get();
        if (!state->ended && !state->isPart && target && fits(*target)) action(*state);
    }
}

const SceneObject* ObjectOf(const Referable& target) {
    if (target.IsA(Component::DescribedType())) return &static_cast<const Component&>(target).Object();
    return target.IsA(SceneObject::DescribedType()) ? static_cast<const SceneObject*>(&target) : nullptr;
}

auto BelongsTo(const Referable& owner) {
    return [&owner](const Referable& target) { return &target == &owner || ObjectOf(target) == &owner; };
}
bool BelongsToAnything(const Referable&) { return true; }

void Kill(Tween::State& state) {
    if (std::exchange(state.ended, true) || !state.killed || !state.target) return;
    Contain(state.target.Get(), std::exchange(state.killed, nullptr));
}

void Complete(Tween::State& state) {
    if (state.ended || !state.target || std::exchange(state.completing, true)) return;
    Contain(state.target.Get(), [&] {
        if (state.rounds < 0) state.rounds = 1;
        state.MoveTo(state.delay + static_cast<double>(state.seconds) * state.rounds);
        if (!state.ended) state.Finish();
    });
    state.completing = false;
    state.ended = true;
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
    EachThat(BelongsTo(target), [&found](const State&) { found = true; });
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

void Tween::CompleteAllOf(const Referable& target) { EachThat(BelongsTo(target), engine::Complete); }
void Tween::KillAllOf(const Referable& target) { EachThat(BelongsTo(target), engine::Kill); }
void Tween::KillAllBelow(const SceneObject& top) {
    const auto isBelow = [&top](const Referable& target) {
        const SceneObject* object = ObjectOf(target);
        return object && object->IsBelow(top);
    };
    EachThat(isBelow, engine::Kill);
}
void Tween::CompleteAll() { EachThat(BelongsToAnything, engine::Complete); }
void Tween::KillAll() { EachThat(BelongsToAnything, engine::Kill); }

void Tween::Advance() {
    const std::size_t count = tweens->size();  // those started from here on begin with the next frame
    for (std::size_t i = 0; i < count; ++i) {
        const std::shared_ptr<State> state = (*tweens)[i];
        if (state->ended || state->isPart) continue;
        const Referable* target = state->target.Get();
        if (!target) state->ended = true;
        if (!target || state->paused) continue;
        state->elapsed += (state->unscaled ? Time::UnscaledDelta() : Time::Delta()) * state->speed;
        const bool fine = Contain(target, [&] {
            if (state->MoveTo(state->elapsed) && !state->ended) state->Finish();
        });
        if (!fine) state->ended = true;
    }
    std::erase_if(*tweens, [](const auto& state) { return state->ended || state->isPart; });
}

// ---- Sequences: the parts stand still by themselves and are moved by the whole.

Sequence& Sequence::Insert(float seconds, Tween tween) {
    tween.state->isPart = true;
    const float length =
        tween.state->delay + tween.state->seconds * static_cast<float>(std::max(tween.state->rounds, 1));
    parts.push_back({seconds, seconds + length, tween.state});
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
    time < end ? void(tween->MoveTo(time - start)) : Complete(*tween);
}
void Sequence::Part::GoBackTo(float time) const {
    if (!tween->begun || !tween->target || time >= end) return;
    tween->ended = false;
    tween->MoveTo(std::max(time - start, tween->delay));
}

Tween Sequence::Play(bool unscaled) {
    Tween whole = Tween::Run(*target, end, nullptr).Ease(Ease::Linear).Unscaled(unscaled);
    whole.state->apply = [parts = parts, length = end, before = 0.0f,
                          whole = whole.state.get()](float share) mutable {
        const float time = share * length;
        // On the way back the last part goes first. Another round begins with everything as it was.
        if (share < std::exchange(before, share))
            for (auto part = parts.rbegin(); part != parts.rend(); ++part)
                part->GoBackTo(whole->loop == Tween::Loop::BackAndForth ? time : -1);
        for (const Part& part : parts)
            if (!whole->IsOver()) part.GoOnTo(time);
    };
    for (const Part& part : parts) part.tween->sequence = whole.state;
    return whole;
}

}  // namespace engine
