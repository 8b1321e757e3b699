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
    std::function<void()> begin, update, end;
    engine::Ease ease = engine::Ease::OutQuad;
    float seconds = 0, delay = 0;
    double elapsed = 0;
    int rounds = 1;
    Loop loop = Loop::Restart;
    bool unscaled = false, paused = false, begun = false, ended = false, isPart = false;

    // Puts the target where it belongs `time` seconds after the start; true at the end.
    bool MoveTo(double time) {
        if (time < delay) return false;
        if (!std::exchange(begun, true) && begin) begin();
        const double moving = time - delay;
        const double round = seconds > 0 ? moving / seconds : rounds < 0 ? 0 : rounds;
        const bool last = rounds >= 0 && round >= rounds;
        const double whole = last ? std::max(rounds - 1, 0) : std::floor(round);
        float share = last ? 1 : static_cast<float>(round - whole);
        if (loop == Loop::BackAndForth && static_cast<long long>(whole) % 2 == 1) share = 1 - share;
        float value = curve ? curve(share) : Eased(ease, share);
        if (loop == Loop::GoOn) value += static_cast<float>(whole);
        if (apply) apply(value);
        if (update) update();
        return last;
    }

    void Finish() {
        ended = true;
        if (end) end();
    }
};

namespace {

PerRun<std::vector<std::shared_ptr<Tween::State>>> tweens;

template <class Action>
void EachOf(const Referable* target, Action action) {
    for (const auto& state : std::vector(*tweens))
        if (!state->ended && !state->isPart && (!target || state->target.Id() == target->Id()))
            action(*state);
}

void Complete(Tween::State& state) {
    if (state.ended) return;
    Contain(state.target.Get(), [&] {
        if (state.rounds < 0) state.rounds = 1;
        state.MoveTo(state.delay + static_cast<double>(state.seconds) * state.rounds);
        state.Finish();
    });
    state.ended = true;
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
Tween& Tween::Begin(std::function<void()> action) {
    state->begin = std::move(action);
    return *this;
}
Tween& Tween::OnUpdate(std::function<void()> action) {
    state->update = std::move(action);
    return *this;
}
Tween& Tween::OnEnd(std::function<void()> action) {
    if (state->end)
        action = [first = std::move(state->end), second = std::move(action)] {
            first();
            second();
        };
    state->end = std::move(action);
    return *this;
}

bool Tween::IsRunning() const { return !state->ended && state->target; }
void Tween::Pause(bool paused) { state->paused = paused; }
void Tween::Complete() { engine::Complete(*state); }
void Tween::Kill() { state->ended = true; }

void Tween::CompleteAllOf(const Referable& target) {
    EachOf(&target, [](State& state) { engine::Complete(state); });
}
void Tween::KillAllOf(const Referable& target) {
    EachOf(&target, [](State& state) { state.ended = true; });
}
void Tween::CompleteAll() {
    EachOf(nullptr, [](State& state) { engine::Complete(state); });
}
void Tween::KillAll() {
    EachOf(nullptr, [](State& state) { state.ended = true; });
}

void Tween::Advance() {
    const std::size_t count = tweens->size();  // those started from here on begin with the next frame
    for (std::size_t i = 0; i < count; ++i) {
        const std::shared_ptr<State> state = (*tweens)[i];
        if (state->ended || state->paused || state->isPart) continue;
        const Referable* target = state->target.Get();
        if (!target) {
            state->ended = true;
            continue;
        }
        state->elapsed += state->unscaled ? Time::UnscaledDelta() : Time::Delta();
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
    parts.push_back({seconds, tween.state});
    const float length =
        tween.state->delay + tween.state->seconds * static_cast<float>(std::max(tween.state->rounds, 1));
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

Tween Sequence::Play(bool unscaled) {
    const auto playTo = [parts = parts](float time) {
        for (const Part& part : parts)
            if (!part.tween->ended && time >= part.start && part.tween->MoveTo(time - part.start))
                part.tween->Finish();
    };
    const auto run = [playTo, parts = parts, length = end, before = 0.0f](float share) mutable {
        if (share < before) {  // a new round: what is left of the last one first
            playTo(length);
            for (const Part& part : parts) part.tween->ended = part.tween->begun = false;
        }
        before = share;
        playTo(share * length);
    };
    return Tween::Run(*target, end, run).Ease(Ease::Linear).Unscaled(unscaled);
}

}  // namespace engine
