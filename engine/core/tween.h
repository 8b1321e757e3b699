#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/core/ease.h"
#include "engine/core/referable.h"
#include "engine/math/colour.h"
#include "engine/math/rotation.h"

// Changes over time. A tween belongs to an object and ends with it; it starts at the next frame.
//
//     Tween::Move(panel, {0, 2, 0}, 0.3f).Ease(Ease::OutBack).OnEnd([this] { Open(); });
namespace engine {

class Component;
class SceneObject;

class Tween {
public:
    enum class Loop { Restart, BackAndForth, GoOn };  // GoOn: each round begins where the last one ended

    Tween() = default;  // none: it does not run, and Pause, Complete and Kill do nothing

    // `apply` is called with 0 to 1 as eased.
    static Tween Run(const Referable& target, float seconds, std::function<void(float)> apply);
    // From the value that `get` gives when the tween begins to move.
    template <class T, class Get, class Set>
    static Tween To(const Referable& target, Get get, Set set, T end, float seconds) {
        auto from = std::make_shared<T>();
        return Run(target, seconds, [from, set, end](float t) { set(Mix(*from, end, t)); })
            .OnBegin([from, get] { *from = get(); });
    }

    static Tween Move(SceneObject& object, Vec3 position, float seconds);
    static Tween MoveLocal(SceneObject& object, Vec3 position, float seconds);
    static Tween Turn(SceneObject& object, const Rotation& turn, float seconds);
    static Tween TurnLocal(SceneObject& object, const Rotation& turn, float seconds);
    // By Euler angles, so that it can go more than half way round.
    static Tween TurnAngles(SceneObject& object, Vec3 degrees, float seconds);
    static Tween Scale(SceneObject& object, Vec3 scale, float seconds);
    static Tween Wait(const Referable& target, float seconds);

    // In arcs of this height above the straight way.
    static Tween Jump(SceneObject& object, Vec3 position, float height, int jumps, float seconds);

    // These swing the object's local position, angles or scale less and less, and leave it as it was. A punch
    // goes out by `by` and back through its start, as far as `elasticity` (0 to 1) says; a shake goes
    // anywhere within `by`. `vibrato` is the swings in a second.
    enum class Of { Position, Angles, Scale };
    static Tween Punch(SceneObject& object, Of what, Vec3 by, float seconds, int vibrato = 10,
                       float elasticity = 1);
    static Tween Shake(SceneObject& object, Of what, Vec3 by, float seconds, int vibrato = 10,
                       bool fadesOut = true);

    Tween& Ease(engine::Ease ease);
    Tween& Shape(std::function<float(float)> curve);                   // in place of an ease
    Tween& Flash(engine::Ease ease, float strokes, float fading = 0);  // see Flashed
    Tween& Speed(float factor);  // its own, which may change while it runs
    Tween& Delay(float seconds);
    Tween& Loops(int rounds, Loop kind = Loop::Restart);  // -1: for ever
    Tween& Unscaled(bool unscaled = true);
    Tween& OnBegin(std::function<void()> action);  // after the delay, before the first change
    Tween& OnUpdate(std::function<void()> action);
    Tween& OnEnd(std::function<void()> action);  // after those added before
    // When it is killed before its end, and its object is still there.
    Tween& OnKill(std::function<void()> action);

    bool IsRunning() const;
    static bool IsAnyRunningOn(const Referable& target);
    void Pause(bool paused = true);
    // Complete jumps to the end and runs the end's action; Kill does neither. The tweens of an object are
    // also those of its components.
    void Complete();
    void Kill();
    static void CompleteAllOf(const Referable& target);
    static void KillAllOf(const Referable& target);
    static void KillAllBelow(const SceneObject& top);  // and those of `top` itself
    static void CompleteAll();
    static void KillAll();

    static void Advance();  // driven by the frame loop

    struct State;

private:
    friend class Sequence;
    explicit Tween(std::shared_ptr<State> state) : state(std::move(state)) {}

    static float Mix(float a, float b, float t) { return LerpUnclamped(a, b, t); }
    static Vec2 Mix(Vec2 a, Vec2 b, float t) { return a + (b - a) * t; }
    static Vec3 Mix(Vec3 a, Vec3 b, float t) { return LerpUnclamped(a, b, t); }
    static Colour Mix(const Colour& a, const Colour& b, float t) { return a * (1 - t) + b * t; }
    static Rotation Mix(const Rotation& a, const Rotation& b, float t) { return Slerp(a, b, t); }
    static double Mix(double a, double b, float t) { return a + (b - a) * t; }

    std::shared_ptr<State> state;
};

// Tweens one after the other, or side by side.
class Sequence {
public:
    explicit Sequence(const Referable& target) : target(&target) {}
    Sequence& Append(Tween tween);                 // when all before it have ended
    Sequence& Join(Tween tween);                   // together with the last one appended
    Sequence& Insert(float seconds, Tween tween);  // at a time from the start
    Sequence& AppendWait(float seconds);
    Sequence& AppendCall(std::function<void()> action);
    // The whole as one tween; it can be looped and completed like any other.
    Tween Play(bool unscaled = false);

private:
    struct Part {
        float start, end;
        std::shared_ptr<Tween::State> tween;

        void GoOnTo(float time) const;
        void GoBackTo(float time) const;
    };
    Ref<const Referable> target;
    std::vector<Part> parts;
    float lastStart = 0, end = 0;
};

}  // namespace engine
